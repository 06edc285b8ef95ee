#pragma once

#include "board/data/GridIndex.h"
#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

namespace game {

class Level;
class LevelData;

// Pops an item that has come to the ground, if it is collected there (PopOnGround) and nothing covers it.
class ItemOnGroundTransaction : public Transaction {
public:
    ItemOnGroundTransaction& SetData(const GridIndex& cell);

    Task<> Start() override;

private:
    Level& _level = inject;
    LevelData& _levelData = inject;

    GridIndex _cell = GridIndex::Null;
};

} // namespace game
