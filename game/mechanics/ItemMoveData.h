#pragma once

#include "board/items/ItemData.h"
#include "board/transactions/StopReason.h"
#include "mechanics/DropPath.h"

namespace game {

// World units and seconds.
namespace DropConstantValues {
// How long an item hesitates before it falls.
inline constexpr Seconds Inertia = 33ms;
inline constexpr float Acceleration = 40;
inline constexpr float MinSpeed = 6;
inline constexpr float MaxSpeed = 23;
} // namespace DropConstantValues

// How an item moves, or waits to.
struct ItemMoveData {
    int Index = ItemData::NullIndex;
    ItemState State = ItemState::Idle;
    StopReason LastStopReason = StopReason::None;
    // Whether the item was told that it falls, and not yet that it has stopped.
    bool IsToldToFall = false;
    GridIndex gridIndex = GridIndex::Null;
    Vec2 Pos{0, 0};
    Vec2 Direction{0, -1};
    float Speed = DropConstantValues::MinSpeed;
    Seconds Inertia = DropConstantValues::Inertia;
    DropPath Path;

    static ItemMoveData Of(const ItemData& itemData);

    // Unlike ItemData::IsNull(), also true for walls and separators.
    bool IsNull() const { return ItemData::IsNonItemIndex(Index); }
    bool IsPopped() const { return State == ItemState::Popping || State == ItemState::Merging; }
    Vec2 Velocity() const { return Direction * Speed; }
    bool IsSliding() const { return Direction.x > 0.01f || Direction.x < -0.01f; }

    void ResetSpeed();
    float GetNextSpeed(Seconds step) const;
};

} // namespace game
