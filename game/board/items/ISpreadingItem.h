#pragma once

#include "board/data/GridIndex.h"

namespace game {

class Transaction;

// An obstacle that grows into the cells to which a move or an explosion carries it.
class ISpreadingItem {
public:
    // Shows how it comes into its cell. Null where nothing does.
    virtual Transaction* CreateCreationTransaction(const GridIndex& cell) = 0;
    // How much a helibomb wants to carry it into a free cell.
    virtual int HelibombSpreadValue() const = 0;

protected:
    ~ISpreadingItem() = default;
};

} // namespace game
