#pragma once

#include "board/data/Grid.h"

#include <array>

namespace game {

enum class PreventSwipe { Off, On };

// Cells that are reserved for items: on their way there, swapped or merged there.
class LevelHardLockData {
public:
    // The holder that merges use, since they need the cell for no single item.
    static constexpr int MergeLockIndex = -2;

    // By the item's Index. An item holds a cell once, however often it locks it. Cells outside the board
    // can't be locked.
    void Lock(const GridIndex& cell, int itemIndex, PreventSwipe preventSwipe = PreventSwipe::On);
    void Unlock(const GridIndex& cell, int itemIndex);
    void UnlockGridsThatAreLockedBy(int itemIndex);

    bool IsLocked(const GridIndex& cell) const;
    bool IsLockedBy(const GridIndex& cell, int itemIndex) const;
    bool IsLockedOtherThan(const GridIndex& cell, int itemIndex) const;
    bool IsLockedAndPreventsSwipe(const GridIndex& cell) const;

private:
    struct LockData {
        static constexpr int Free = -1;
        int ItemIndex = Free;
        PreventSwipe preventSwipe = PreventSwipe::Off;
    };
    // More holders than this a cell never has; their locks would be ignored.
    static constexpr std::size_t MaxLocksPerCell = 8;

    Grid<std::array<LockData, MaxLocksPerCell>> _locks;
};

} // namespace game
