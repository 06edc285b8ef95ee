/*
 * Clears the board in a wave from the explosion's centre. Start plays the item's clip while the
 * board darkens and the camera moves, then pops the cells by distance while one Glow task for each
 * playable cell lights it up. For the first of two explosions, PopAgain runs beside the wave and
 * starts a second transaction of this class, and Start finishes after both.
 */
#include "specials/discoball/DiscoballDiscoballPopTransaction.h"

#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/data/LevelStatusData.h"
#include "board/effects/EffectsManager.h"
#include "board/level/GameplayBackgroundDarkener.h"
#include "board/level/Level.h"
#include "board/level/LevelInputSystem.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Frame.h"
#include "engine/container/SignalBus.h"
#include "level_scene/GameplayCameraManager.h"
#include "specials/SpecialItem.h"
#include "specials/discoball/BoardGlow.h"
#include "ui/audio/AudioManager.h"

namespace game {

POOLED_TRANSACTION(DiscoballDiscoballPopTransaction, 2);

namespace {

constexpr std::array<std::string_view, 4> voices{
    "sfx_discoball_discoball_voice_over_var1", "sfx_discoball_discoball_voice_over_var2",
    "sfx_discoball_discoball_voice_over_var4", "sfx_discoball_discoball_voice_over_var5"};

// Reaches every cell of the largest board from any other.
constexpr int radius = 15;

} // namespace

Task<> DiscoballDiscoballPopTransaction::Start()
{
    const InputLock inputLock(_levelInputSystem, *this);
    AddWall(explosion().Center);
    // The second explosion is set up from an Explosion alone, and PopAgain has already darkened
    // the board and started the zoom for it.
    if (item() != nullptr) {
        Darken();
        // Launched and not awaited, so that the camera moves while the clip plays.
        Launch(Zoom());
        item()->visualParent().UpdateLayerAndSnap(SortingLayer::L3, SnappingType::Ceiling);
        co_await item()->Explode();
        _level.RemoveItemDataAndDespawn(_itemData);
    }

    // Begun before the wave, so PopAgain's delays count from here and not from the wave's end. It
    // is awaited last, which also holds the input lock until the second transaction has been
    // started.
    const Task<> second = IsFirstOfTwo() ? PopAgain() : Task<>();
    _effectsManager.PlayAt(explosion().IsBlue ? "discoball_combo_enhanced_explosion_effect"
                                              : "discoball_combo_explosion_effect",
                           Position());
    _audioManager.PlayOnce("sfx_discoball_discoball_pop");
    _audioManager.PlayRandomVoiceOver(voices);
    Launch(Lighten());
    // No shake is passed here, because Zoom fires one of its own between its two camera moves.
    GoOff({}, {Worth(ItemId::Discoball, 2)});

    // The items pop in circles, and the light spreads in diamonds.
    const float delayPerDistance = IsFirstOfTwo() || explosion().IsBlue ? 0.06f : 0.05f;
    for (const GridIndex& cell : _levelData.Cells())
        if (_levelPlacementData.IsPlayable(cell))
            Launch(Glow(cell, delayPerDistance));
    co_await PopByDistance(DistanceMethod::Euclidean, radius, delayPerDistance);
    // The board fills again before the second wave.
    _levelPhantomWallData.RemoveAllPhantomWalls(Id());
    co_await second;
}

void DiscoballDiscoballPopTransaction::Darken() const
{
    _darkener.DarkenGameplay(Color::FromHex(0x230848, 0.5f), 150ms, SortingLayer::L1Particles);
}

Task<> DiscoballDiscoballPopTransaction::Lighten()
{
    const Vec2 center(Position());
    if (explosion().IsBlue)
        co_await Delay(80ms);
    _darkener.RemoveDarkening(center, 1.02s);
}

Task<> DiscoballDiscoballPopTransaction::Zoom()
{
    // After the last move another zoom uses the camera.
    if (_camera == nullptr || _levelStatus.LastMove())
        co_return;
    co_await _camera->ZoomIn(CameraZoom::Discoballs, Vec2(Position()));
    _bus.Fire(RequestCameraShakeSignal{.Shake = CameraShake::DiscoDiscoPop});
    co_await _camera->ZoomBack(CameraZoom::Discoballs);
}

Task<> DiscoballDiscoballPopTransaction::Glow(GridIndex cell, float delayPerDistance)
{
    const std::string_view effect =
        explosion().IsBlue ? "discoball_enhanced_board_zap_effect" : "discoball_board_zap_effect";
    // Steps along x and y are added up. A cell 2 columns and 1 row away has distance 3 and lights
    // up after about 3 * 0.06 = 0.18 s at the slower pace, 0.15 s at the faster one. The centre
    // doesn't wait.
    const int distance = GridIndex::ManhattanDistance(cell, explosion().Center);
    if (distance > 0)
        co_await Delay(TruncatedMilliseconds(delayPerDistance * static_cast<float>(distance)));
    if (auto* const glow = _effectsManager.PlayAt<BoardGlow>(
            effect, Vec3(_levelPlacementData.GetGridIndexPosition(cell), 0)))
        glow->Flash(distance);
}

// The copy's clip and the zoom begin after 400 ms, and the board darkens 375 ms later, at 775 ms.
// The new transaction starts once the clip has delivered its explosion.
Task<> DiscoballDiscoballPopTransaction::PopAgain()
{
    co_await Delay(400ms);
    Launch(Zoom());
    // Started here and awaited below, so that the clip already runs during the next delay.
    const Task<Explosion> copy = ShowCopy();
    co_await Delay(375ms);
    Darken();
    const Explosion explosion = co_await copy;
    _tm.AddAndStart(_tm.CreateTransaction<DiscoballDiscoballPopTransaction>("DiscoballDiscoball")
                        .SetData(explosion, PopSource(*this)));
}

} // namespace game
