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

} // namespace

Task<> DiscoballDiscoballPopTransaction::Start()
{
    const InputLock inputLock(_levelInputSystem, *this);
    const GridIndex center = explosion().Center;
    AddWall(center);
    if (item() != nullptr) {
        Gather();
        item()->visualParent().UpdateLayerAndSnap(SortingLayer::L3, SnappingType::Ceiling);
        co_await item()->Explode();
        _level.RemoveItemDataAndDespawn(_itemData);
    }

    const Task<> second = IsFirstOfTwo() ? PopAgain() : Task<>();
    _effectsManager.PlayAt(explosion().IsBlue ? "discoball_combo_enhanced_explosion_effect"
                                              : "discoball_combo_explosion_effect",
                           Position());
    _audioManager.PlayOnce("sfx_discoball_discoball_pop");
    _audioManager.PlayRandomVoiceOver(voices);
    _darkener.RemoveDarkening(Vec2(Position()), 1.02s);
    if (_hasCamera)
        Launch(_camera->ZoomBack(CameraZoom::Discoballs));
    GoOff(_hasCamera ? std::optional(CameraShake::DiscoDiscoPop) : std::nullopt,
          {Worth(ItemId::Discoball, 2)});

    const bool isSlow = IsFirstOfTwo() || explosion().IsBlue;
    co_await PopByDistance(DistanceMethod::Euclidean, GetRadius(), isSlow ? 0.06f : 0.05f);
    // The board fills again before the second wave.
    _levelPhantomWallData.RemoveAllPhantomWalls(Id());
    if (IsFirstOfTwo())
        AddWall(center);
    co_await second;
}

// Reaches the farthest corner of the board.
int DiscoballDiscoballPopTransaction::GetRadius() const
{
    const GridIndex& center = explosion().Center;
    const GridIndex corner{std::max(center.X, _levelData.Width() - 1 - center.X),
                           std::max(center.Y, _levelData.Height() - 1 - center.Y)};
    return 1 + static_cast<int>(std::ceil(GridIndex::Distance(corner, {0, 0})));
}

void DiscoballDiscoballPopTransaction::Gather()
{
    _darkener.DarkenGameplay(Color::FromHex(0x230848, 0.5f), 150ms, SortingLayer::L1Particles);
    // After the last move another zoom uses the camera.
    _hasCamera = _camera != nullptr && !_levelStatus.LastMove();
    if (_hasCamera)
        Launch(_camera->ZoomIn(CameraZoom::Discoballs, Vec2(Position())));
}

Task<> DiscoballDiscoballPopTransaction::PopAgain()
{
    co_await Delay(400ms);
    Gather();
    const Explosion explosion = co_await ShowCopy();
    auto& second = _tm.CreateTransaction<DiscoballDiscoballPopTransaction>("DiscoballDiscoball");
    second._hasCamera = _hasCamera;
    _tm.AddAndStart(second.SetData(explosion, PopSource(*this)));
}

void DiscoballDiscoballPopTransaction::OnReached(const GridIndex& cell, int distance)
{
    OrderByDistancePopTransaction::OnReached(cell, distance);
    if (!_levelPlacementData.IsPlayable(cell))
        return;
    if (auto* const glow = _effectsManager.PlayAt<BoardGlow>(
            explosion().IsBlue ? "discoball_enhanced_board_zap_effect" : "discoball_board_zap_effect",
            Vec3(_levelPlacementData.GetGridIndexPosition(cell), 0)))
        glow->SetRing(distance);
}

} // namespace game
