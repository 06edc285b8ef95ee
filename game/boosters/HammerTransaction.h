#pragma once

#include "board/data/ItemId.h"
#include "boosters/AimedBoosterTransaction.h"

namespace game {

// The hammer hits whatever lies foremost in a cell.
class HammerTransaction : public AimedBoosterTransaction {
public:
    HammerTransaction() : AimedBoosterTransaction(ItemId::Hammer) {}

protected:
    bool IsOfUseInEmptyCell() const override;
    Task<> Use() override;

private:
    Vec3 GetHitPosition() const;
    void Hit();
};

} // namespace game
