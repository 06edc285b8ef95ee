/*
 * Plays the pan's burst, answers that the booster is used, and then lets three bombs fall that
 * overlap in time. Each bomb asks for a target only when its turn comes, falls for a fixed time
 * and starts a TNTPopTransaction where it lands. Input stays locked from the start until the last
 * bomb is down.
 */
#include "boosters/ChilibombTransaction.h"

#include "board/data/ItemId.h"
#include "board/data/LevelPlacementData.h"
#include "board/effects/EffectsManager.h"
#include "board/level/LevelInputSystem.h"
#include "board/transactions/TransactionManager.h"
#include "boosters/BoosterManager.h"
#include "boosters/BoosterTool.h"
#include "engine/Frame.h"
#include "engine/Random.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Transform.h"
#include "level_scene/GameplayCameraManager.h"
#include "mechanics/ItemPool.h"
#include "mechanics/SpreadingItemController.h"
#include "specials/helibomb/HelibombClaims.h"
#include "specials/helibomb/HelibombTargetManager.h"
#include "specials/tnt/TNTPopTransaction.h"
#include "ui/audio/AudioManager.h"

#include <vector>

namespace game {

POOLED_TRANSACTION(ChilibombTransaction, 1);

namespace {

constexpr int bombCount = 3;
constexpr Seconds dropInterval = 80ms;
constexpr Seconds fallTime = 400ms;
// A height in the world, not above the target: as fallTime is fixed, bombs for lower cells fall
// faster.
constexpr float startHeight = 15;

constexpr std::string_view fuseSound = "sfx_chilibomb_fuse_loop";

} // namespace

Task<> ChilibombTransaction::Start()
{
    _spreadingItemController.Infect(*this);
    if (_boosterManager != nullptr)
        _boosterManager->ShowBoosterScreen(ItemId::Chilibomb);
    const InputLock inputLock(_levelInputSystem, *this);
    co_await Jump();
    // Sent before any bomb can hit, so the booster counts as used before it can win the level. The
    // screen's 600 ms outlast the last landing, at 2 * 80 + 400 = 560 ms.
    _bus.Fire(BoosterUseResponseSignal{
        .BoosterId = ItemId::Chilibomb, .IsSuccessful = true, .BoosterScreenDelay = 600ms});

    // Every drop is begun before the first is awaited; awaiting each inside the first loop would
    // make the bombs fall one after another.
    std::vector<Task<>> drops;
    for (int i = 0; i < bombCount; ++i)
        drops.push_back(Drop(i));
    for (const Task<>& drop : drops)
        co_await drop;
    _audioManager.StopLoop(fuseSound, this);
}

Task<> ChilibombTransaction::Jump()
{
    if (_cameraManager != nullptr)
        Launch(_cameraManager->ZoomInAndBack(CameraZoom::Chilibomb));
    _audioManager.PlayOnce("sfx_chilibomb_pan");
    const Vec3 center(_levelPlacementData.BoardCenter(), 0);
    // Without the effect both waits are skipped, and the bombs still fall.
    auto* const pan = _effectsManager.PlayAt<BoosterTool>("chilibomb_pan", center);
    if (pan != nullptr)
        co_await pan->Works();
    // The small bombs burn from the moment at which they leave the pan.
    _audioManager.PlayLoop(fuseSound, this);
    if (pan != nullptr)
        co_await pan->Finish();
}

Task<> ChilibombTransaction::Drop(int order)
{
    co_await Delay(dropInterval * order);
    // The bomb is no item on the board, so it needs an id of its own under which its claim can be
    // removed.
    const int bombId = _itemPool.ReservePoolInstanceId();
    const GridIndex cell = ChooseCell(bombId);
    if (cell.IsNull())
        co_return;
    co_await Fall(_levelPlacementData.GetGridIndexPosition(cell));
    // The last bomb chooses at 160 ms and the first lands at 400 ms, so no claim is dropped while
    // another bomb has yet to choose.
    _claims.RemoveAll(bombId);
    _spreadingItemController.TrySpreadFromTransaction(*this, cell);
    // Not awaited: the pops may go on after this transaction has ended.
    _tm.AddAndStart(_tm.CreateTransaction<TNTPopTransaction>("Chilibomb")
                        .SetData({.ItemId = ItemId::Chilibomb, .Center = cell}, PopSource(*this)));
}

// A bomb without a target takes that of the one before.
GridIndex ChilibombTransaction::ChooseCell(int bombId)
{
    const GridIndex cell =
        _targetManager
            .RequestLanding({.Type = HelibombType::Chilibomb, .HelibombId = bombId, .IsSpreading = true})
            .Cell;
    // If the first bomb gets {2, 3} and the second finds nothing, the second also falls on {2, 3}.
    if (!cell.IsNull())
        _lastCell = cell;
    return _lastCell;
}

Task<> ChilibombTransaction::Fall(Vec2 target) const
{
    Effect* const bomb = _effectsManager.PlayAt("chilibomb_fall", {target.x, startHeight, 0});
    if (bomb != nullptr) {
        Transform& transform = bomb->transform();
        transform.SetRotation(SideRandom::Range(-270.0f, -90.0f));
        transform.RotateTo(SideRandom::Range(-10.0f, 10.0f), fallTime);
        transform.MoveTo(Vec3(target, 0), fallTime);
    }
    // Waits for the time rather than the movement, so a bomb without an effect lands just as late.
    co_await Delay(fallTime);
    if (bomb != nullptr)
        bomb->Release();
}

} // namespace game
