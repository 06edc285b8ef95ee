#pragma once

#include "board/data/GridIndex.h"
#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

namespace game {

class Level;
class MeritocracyData;

// Pops an item that the player has tapped.
class InteractTransaction : public Transaction {
public:
    InteractTransaction& SetData(const GridIndex& cell);

    Task<> Start() override;

private:
    Level& _level = inject;
    MeritocracyData& _meritocracyData = inject;

    GridIndex _cell = GridIndex::Null;
};

} // namespace game
