#pragma once

#include "board/transactions/PopTransaction.h"
#include "engine/Types.h"

namespace game {

class LevelPhantomWallData;

// Whether the popped item counts for its goal.
enum class GoalCount { None, One };

// Pops an item where it stands, without a flight to the goal panel. Nothing falls into its cells for the time
// `rest`.
class InPlacePopTransaction : public PopTransaction {
public:
    InPlacePopTransaction& SetData(const ItemData& itemData, const PopSource& popSource, GoalCount count,
                                   Seconds rest = 100ms);

    Task<> Start() override;

private:
    void AddWall() const;

    LevelPhantomWallData& _levelPhantomWallData = inject;

    GoalCount _count = GoalCount::None;
    Seconds _rest{0};
};

} // namespace game
