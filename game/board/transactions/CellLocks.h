#pragma once

#include "board/data/Grid.h"

#include <array>

namespace game {

// Records which items have reserved which cells. Several items can lock a cell; an item that locks it twice
// only has to unlock it once. Cells outside the board can't be locked.
class CellLocks {
public:
    CellLocks();

    // `itemIndex` is an ItemData::Index.
    void Lock(const GridIndex& cell, int itemIndex);
    void Unlock(const GridIndex& cell, int itemIndex);
    void UnlockGridsThatAreLockedBy(int itemIndex);

    bool IsLocked(const GridIndex& cell) const { return IsLockedOtherThan(cell, Free); }
    bool IsLockedBy(const GridIndex& cell, int itemIndex) const;
    bool IsLockedOtherThan(const GridIndex& cell, int itemIndex) const;

    // Holds a cell as long as it lives.
    class Hold {
    public:
        Hold(CellLocks& locks, const GridIndex& cell, int itemIndex)
            : _locks(locks), _cell(cell), _itemIndex(itemIndex)
        {
            _locks.Lock(cell, itemIndex);
        }
        ~Hold() { _locks.Unlock(_cell, _itemIndex); }
        Hold(const Hold&) = delete;
        Hold& operator=(const Hold&) = delete;

    private:
        CellLocks& _locks;
        GridIndex _cell;
        int _itemIndex;
    };

private:
    static constexpr int Free = -1;
    // A cell never has more holders than this. Further locks would be ignored.
    using Holders = std::array<int, 8>;

    Grid<Holders> _holders;
};

} // namespace game
