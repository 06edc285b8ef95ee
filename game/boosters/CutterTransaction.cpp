/*
 * Plays the parting of the cutter over the centre of the board, and once that is done reports
 * success and leaves the clearing to a transaction of its own.
 */
#include "boosters/CutterTransaction.h"

#include "board/data/LevelPlacementData.h"
#include "board/effects/EffectsManager.h"
#include "board/level/LevelInputSystem.h"
#include "board/transactions/TransactionManager.h"
#include "boosters/BoosterTool.h"
#include "boosters/CutterPopTransaction.h"
#include "level_scene/GameplayCameraManager.h"
#include "ui/audio/AudioManager.h"

namespace game {

POOLED_TRANSACTION(CutterTransaction, 1);

Task<> CutterTransaction::Use()
{
    // Lives as long as the coroutine, so input stays locked through the wait below.
    const InputLock inputLock(_levelInputSystem, *this);
    if (_cameraManager != nullptr)
        Launch(_cameraManager->ZoomInAndBack(CameraZoom::Cutter));
    _audioManager.PlayOnce("sfx_cutter_use");
    const Vec3 center(_levelPlacementData.BoardCenter(), 0);
    if (auto* const cleaver = _effectsManager.PlayAt<BoosterTool>("cutter_parting", center))
        co_await cleaver->Works();
    Succeed(800ms);
    _tm.AddAndStart(_tm.CreateTransaction<CutterPopTransaction>("Cutter").SetData(Cell()));
}

} // namespace game
