#include "meta/map/tiles/Tile.h"

#include "app/Signals.h"
#include "engine/Object.h"
#include "engine/SignalBus.h"
#include "engine/Transform.h"
#include "meta/map/MapCameraController.h"
#include "meta/map/episodes/MapData.h"
#include "meta/map/tiles/LockTileVisual.h"
#include "meta/map/tiles/TileEffects.h"
#include "meta/map/tiles/TileVisual.h"
#include "ui/audio/AudioManager.h"

namespace game {

REGISTER_COMPONENT(Tile);

Task<> Tile::Init(const TileData* data)
{
    _data = data;
    const TileStatus status = _mapData.GetTileStatus(Cell());
    _visual.Init(*data, status);
    _visual.SubscribeToEvents(this, &Tile::OnAnimationEvent);
    _visual.object().SetActive(status == TileStatus::Unlocked);
    if (status == TileStatus::Unlocked)
        _visual.PlayIdleAnimation();
    if (_lockVisual != nullptr) {
        _lockVisual->Init(*data);
        _lockVisual->object().SetActive(status == TileStatus::Locked);
    }
    return {};
}

Task<> Tile::Lock()
{
    _audioManager.PlayOnce("sfx_tile_lock");
    co_await _lockVisual->PlayLockAnimation();
}

Task<> Tile::AnimateUnlock()
{
    _audioManager.PlayOnce(TileUnlockSFXName());
    if (_lockVisual != nullptr) {
        _tileEffects.Play("tile_unlock_spin_effect", *this);
        co_await _lockVisual->PlayExitAnimation();
    }
    _visual.object().SetActive(true);
    co_await _visual.PlayUnlockAnimation();
    _visual.PlayIdleAnimation();
}

void Tile::OnAnimationEvent(const AnimationEvent& event)
{
    if (event.Name != "unlock_effect")
        return;
    PlayUnlockTileEffect();
    _unlockEffectStarted.Complete();
}

void Tile::PlayUnlockTileEffect()
{
    _mapCamera.ShakeCamera();
    _tileEffects.Play("tile_unlock_effect", *this);
}

Task<> Tile::WaitUnlockTileEffect()
{
    co_await _unlockEffectStarted;
}

void Tile::PlayPunchAnimation(Punched punched)
{
    Transform& target = punched == Punched::Building ? _visual.transform() : transform();
    Tween::Complete(&target);
    target.PunchScale({0.05f, 0.05f, 0}, 0.2s).SetEase(Ease::InCubic).OnComplete([&target] {
        target.SetLocalScale(1);
    });
}

void Tile::ShowLocalizedSlidingText(std::string term)
{
    _bus.Fire(ShowSlidingTextSignal{.TextId = std::move(term),
                                    .WorldPos = transform().Position() + Vec3(0, 0.5f, 0)});
}

bool Tile::IsHit(Vec2 point) const
{
    switch (_mapData.GetTileStatus(Cell())) {
    case TileStatus::Unlocked:
        return _visual.tapArea().Contains(Vec2(_visual.transform().ToLocal(Vec3(point, 0))));
    case TileStatus::Locked:
        return _lockVisual->tapArea().Contains(Vec2(_lockVisual->transform().ToLocal(Vec3(point, 0))));
    default:
        return false;
    }
}

} // namespace game
