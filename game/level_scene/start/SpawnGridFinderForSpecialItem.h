#pragma once

#include "board/data/GridIndex.h"
#include "engine/container/Inject.h"

#include <vector>

namespace game {

using namespace engine;

class BoardItemInfo;
struct PossibleMatchData;

// Finds room for special items that the player hasn't made: they take the place of coloured pieces.
class SpawnGridFinderForSpecialItem {
public:
    // All coloured pieces that lie free. Those come first that matter least to the moves which are possible
    // now; special items that could be made count most.
    std::vector<GridIndex> SelectedGridIndices() const;

private:
    int GetPoints(const GridIndex& cell) const;

    BoardItemInfo& _boardItemInfo = inject;
    PossibleMatchData& _possibleMatchData = inject;
};

} // namespace game
