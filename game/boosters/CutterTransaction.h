#pragma once

#include "board/data/ItemId.h"
#include "boosters/AimedBoosterTransaction.h"

namespace game {

// The cutter comes apart over the board, and its halves clear the row and the column of a cell: see
// CutterPopTransaction.
class CutterTransaction : public AimedBoosterTransaction {
public:
    CutterTransaction() : AimedBoosterTransaction(ItemId::Cutter) {}

protected:
    // The cutter also clears the rest of the row and the column.
    bool IsOfUseInEmptyCell() const override { return true; }
    Task<> Use() override;
};

} // namespace game
