#pragma once

#include "board/data/GridIndex.h"
#include "board/transactions/Transaction.h"
#include "engine/Types.h"
#include "engine/container/Inject.h"

namespace game {

class AudioManager;
class EffectsManager;
class LevelPlacementData;
class TileableItemVisualManager;

// Shows how jam flows into a cell. Afterwards its picture joins those of the jam around it.
class JamCreationTransaction : public Transaction {
public:
    static constexpr Seconds Duration = 300ms;

    JamCreationTransaction& SetData(const GridIndex& cell);

    Task<> Start() override;

private:
    AudioManager& _audioManager = inject;
    EffectsManager& _effectsManager = inject;
    LevelPlacementData& _levelPlacementData = inject;
    TileableItemVisualManager& _tileableItemVisualManager = inject;

    GridIndex _cell = GridIndex::Null;
};

} // namespace game
