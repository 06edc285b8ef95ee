/*
 * Runs a tile from its plot to the finished building. Init() shows the building or hides it by the
 * status in the map data, and Unlock() later swaps the plot for it. Two completions tell others
 * how far this is: _unlockEffectStarted when the building's clip sends its "unlock_effect" event,
 * _built when the unlock animation has been awaited. HandOver() waits for the first, so that
 * rewards don't fly out of a tile that shows no building yet.
 */
#include "meta/map/tiles/Tile.h"

#include "app/Signals.h"
#include "economy/rewards/CurrencyRewardVisual.h"
#include "economy/rewards/RewardStage.h"
#include "engine/Frame.h"
#include "engine/container/SignalBus.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/Object.h"
#include "engine/scene/Transform.h"
#include "meta/map/MapCameraController.h"
#include "meta/map/episodes/MapData.h"
#include "meta/map/tiles/LockTileVisual.h"
#include "meta/map/tiles/TileEffects.h"
#include "meta/map/tiles/TileVisual.h"
#include "ui/audio/AudioManager.h"

namespace game {

REGISTER_COMPONENT(Tile);

namespace {

// Each currency has a side of its own, so that none covers another's amount.
CurrencyEffectDistributionType SideOf(RewardTypes currency)
{
    switch (currency) {
    case RewardTypes::Coin:
        return CurrencyEffectDistributionType::Bottom;
    case RewardTypes::XP:
        return CurrencyEffectDistributionType::Left;
    case RewardTypes::Energy:
        return CurrencyEffectDistributionType::Right;
    default:
        return CurrencyEffectDistributionType::Default;
    }
}

} // namespace

Task<> Tile::Init(Parts parts)
{
    _parts = parts;
    const TileStatus status = _mapData.GetTileStatus(Cell());
    // The visual is set up before the idle clip below starts, so that what it subscribes to in its
    // own Init() also gets the first events of that clip.
    Visual().Init(Data(), status);
    Visual().SubscribeToEvents(this, &Tile::OnAnimationEvent);
    Visual().object().SetActive(status == TileStatus::Unlocked);
    if (status == TileStatus::Unlocked) {
        // A tile that is built already never plays its unlock clip here, so both completions are
        // fulfilled by hand. Otherwise HandOver() and WaitUntilBuilt() would wait for an event
        // that doesn't come.
        _unlockEffectStarted.Complete();
        _built.Complete();
        Visual().PlayIdleAnimation();
    }
    return {};
}

Task<> Tile::Lock()
{
    _audioManager.PlayOnce("sfx_tile_lock");
    co_await _parts.Plot->PlayLockAnimation();
}

Task<> Tile::Unlock()
{
    _audioManager.PlayOnce(TileUnlockSFXName());
    // Without a plot, the exit animation, the dust and the fading are left out and the building
    // simply appears.
    if (_parts.Plot != nullptr) {
        _tileEffects.Play("tile_unlock_spin_effect", *this);
        co_await _parts.Plot->PlayExitAnimation();
    }
    // Wait for the next frame: if the building were shown while clips are being moved, it would be drawn
    // finished before its own clip begins.
    co_await NextFrame();
    Visual().object().SetActive(true);
    if (_parts.Plot != nullptr) {
        _tileEffects.Play("tile_dust_effect", *this);
        // Not awaited: the plot fades while the building's clip already runs. Its object is
        // destroyed only after that clip has reached its end event.
        _parts.Plot->FadeOut();
    }
    co_await Visual().PlayUnlockAnimation();
    Visual().PlayIdleAnimation();
    if (_parts.Plot != nullptr)
        std::exchange(_parts.Plot, nullptr)->object().Destroy();
    _built.Complete();
}

void Tile::PrepareTileToCelebrationAnimation(LockTileVisual& plot)
{
    _parts.Plot = &plot;
    // Hides the finished building behind the given plot, which is the state that Unlock() starts
    // from. The tile's status in the map data stays as it is.
    Visual().object().SetActive(false);
}

void Tile::ReplaceBuilding(TileVisual& building)
{
    // The old building must go while _parts.Building still points to it. The new one counts as
    // unlocked whatever the map data says, and starts its idle clip without an unlock animation.
    Visual().object().Destroy();
    _parts.Building = &building;
    building.Init(Data(), TileStatus::Unlocked);
    building.PlayIdleAnimation();
}

void Tile::OnAnimationEvent(const AnimationEvent& event)
{
    // All events of the building's clips arrive here, so other names must be let through without
    // effect. An override that doesn't call this one has to complete _unlockEffectStarted by other
    // means.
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

Task<> Tile::WaitUntilBuilt()
{
    co_await _built;
}

Vec3 Tile::PlaceOnScreen() const
{
    // From the world through the map camera to the screen, then into the stage's rectangle. The
    // result holds only as long as the camera stands still.
    return {_rewardStage.Rectangle().FromScreen(_mapCamera.camera().ToScreen(transform().Position())), 0};
}

Task<> Tile::HandOver(std::vector<Reward> rewards, Seconds between)
{
    // The visuals claim the rewards, whatever happens to the map.
    auto shown = _rewardDistributeSystem.DistributeRewards(
        rewards, {.Scale = 1.5f, .DistanceBetweenRows = 250, .DistanceBetweenRewards = 200});
    co_await _unlockEffectStarted;
    for (const auto& reward : shown) {
        // The place is worked out after the wait, because the camera may have moved since the
        // rewards were distributed.
        reward.RewardVisual->transform().SetLocalPosition(PlaceOnScreen() + reward.SpawnPoint);
        if (auto* const currency = dynamic_cast<CurrencyRewardVisual*>(reward.RewardVisual))
            currency->SetCurrencyEffectDistributionType(SideOf(reward.Reward.Type));
    }
    co_await _rewardDistributeSystem.CollectRewards(std::move(shown), between);
}

Task<> Tile::PlaySpecialAnimation()
{
    return Visual().PlaySpecialAnimation();
}

void Tile::PlayPunchAnimation(Punched punched)
{
    Transform& target = punched == Punched::Building ? Visual().transform() : transform();
    // Ends a punch that is still running on this transform, so that quick taps don't start from a
    // scale that is already changed. Building and plot punches have different targets: the second
    // kind scales the whole tile.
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
    // The status decides which part is asked. A locked tile needs its plot here, and a tile with
    // any other status can't be touched.
    switch (_mapData.GetTileStatus(Cell())) {
    case TileStatus::Unlocked:
        return Visual().IsHit(point);
    case TileStatus::Locked:
        return _parts.Plot->IsHit(point);
    default:
        return false;
    }
}

} // namespace game
