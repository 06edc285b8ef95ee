#include "boosters/HammerTransaction.h"

#include "board/data/LevelPlacementData.h"
#include "board/effects/EffectsManager.h"
#include "board/items/IMultiGrid.h"
#include "board/items/Item.h"
#include "board/level/Level.h"
#include "board/level/LevelInputSystem.h"
#include "board/transactions/TransactionPool.h"
#include "boosters/BoosterTool.h"
#include "engine/container/SignalBus.h"
#include "level_scene/GameplayCameraManager.h"
#include "mechanics/SpreadingItemController.h"
#include "ui/audio/AudioManager.h"

namespace game {

POOLED_TRANSACTION(HammerTransaction, 1);

// The hammer can still spread jam to the cell, or hit an obstacle beside it that hides the board.
bool HammerTransaction::IsOfUseInEmptyCell() const
{
    return _spreadingItemController.CanSpreadTo(Cell()) ||
           _level.HasNearbyHiddenGrid(Cell(), &ItemData::IsBreakable);
}

Task<> HammerTransaction::Use()
{
    auto* const mallet = _effectsManager.PlayAt<BoosterTool>("hammer_strike", GetHitPosition());
    {
        const InputLock inputLock(_levelInputSystem, *this);
        if (_cameraManager != nullptr)
            Launch(_cameraManager->ZoomInAndBack(CameraZoom::Hammer));
        _audioManager.PlayOnce("sfx_hammer_hit");
        if (mallet != nullptr)
            co_await mallet->Works();
        _bus.Fire(RequestCameraShakeSignal{.Shake = CameraShake::Hammer});
        // The hit may win the level, which ends the counting of boosters.
        Succeed(600ms);
        Hit();
    }
    // The board doesn't rest before the mallet has left it.
    if (mallet != nullptr)
        co_await mallet->Finish();
}

Vec3 HammerTransaction::GetHitPosition() const
{
    const ItemData& target = Target();
    const auto* const multiGrid = dynamic_cast<const IMultiGrid*>(target.item);
    if (!target.IsItem() || (multiGrid != nullptr && !multiGrid->ShouldReturnHitPositionToHammer()))
        return Vec3(_levelPlacementData.GetGridIndexPosition(Cell()), 0);
    return target.item->GetHitPosition(Id());
}

void HammerTransaction::Hit()
{
    // Obstacles keep jam off their cells, and only a piece or an empty cell opens what is hidden beside it.
    const ItemData target = Target();
    const bool isLikeMatch = !target.IsItem() || ItemId::IsMatchItem(target.Id);
    if (isLikeMatch || ItemId::IsSpecialItem(target.Id))
        _spreadingItemController.TrySpreadFromTransaction(*this, Cell());
    if (isLikeMatch)
        _level.PopNearbyHiddenGrids(Cell(), PopSource(*this), &ItemData::IsBreakable);
    _level.PopFirstAvailable(Cell(), PopSource(*this));
}

} // namespace game
