#pragma once

#include "board/data/GridIndex.h"

namespace game {

class Transaction;

// An obstacle that grows into the cells to which a move or an explosion carries it.
class ISpreadingItem {
public:
    // The transaction that shows how the item grows into the cell, or null if nothing is shown.
    virtual Transaction* CreateCreationTransaction(const GridIndex& cell) = 0;
    // What a helibomb gains by each cell into which it carries the item.
    virtual int HelibombSpreadValue() const = 0;

protected:
    ~ISpreadingItem() = default;
};

} // namespace game
