#pragma once

#include "board/data/GridIndex.h"
#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

namespace game {

class Level;

// Pops all that lies over a cell and keeps it from being played.
class UncoverTransaction : public Transaction {
public:
    UncoverTransaction& SetData(const GridIndex& cell);

    Task<> Start() override;

private:
    Level& _level = inject;

    GridIndex _cell = GridIndex::Null;
};

} // namespace game
