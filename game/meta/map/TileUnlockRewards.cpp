/*
 * Plays the unlock of a tile in steps that are timed by its number of gains. The rewards leave the
 * tile at a fixed interval, and a token flies to the progress widget, which takes the new count
 * only once the token has landed.
 */
#include "meta/map/TileUnlockRewards.h"

#include "economy/rewards/RewardStage.h"
#include "engine/Frame.h"
#include "meta/map/MapProgressWidget.h"
#include "meta/map/episodes/MapData.h"
#include "meta/map/tiles/Tile.h"
#include "meta/screens/MetaScreen.h"
#include "ui/effects/UIEffectLoader.h"
#include "ui/effects/UIHitEffect.h"
#include "ui/effects/UIProgressTokenEffect.h"

namespace game {

Task<> TileUnlockRewards::HandOver(Tile* tile, int tier)
{
    constexpr Seconds between = 250ms;
    // More tiles may be built meanwhile.
    const int unlocked = _mapData.GetUnlockedTileCount();
    // Held by reference and read again after an await, so the vector must stay alive and unchanged
    // until then.
    const std::vector<Reward>& gains = _mapData.GetTileUnlockGains(tier);
    const Task<> rewards = tile->HandOver(gains, between);
    co_await tile->WaitUnlockTileEffect();
    // With three gains the token waits 750 ms, and the tile's own progress gets 1000 ms, one
    // interval more.
    const Task<> progress = AnimateMetaProgress(tile, unlocked, between * gains.size());
    co_await tile->AnimateTileProgressOnUnlocked(between * (gains.size() + 1));
    co_await rewards;
    co_await progress;
}

Task<> TileUnlockRewards::AnimateMetaProgress(const Tile* tile, int unlockedTileCount, Seconds delay)
{
    co_await Delay(delay);
    MapProgressWidget& widget = _metaScreen.Progress();
    co_await FlyToken(tile, "UIEpisodeProgressEffect", "UIProgressHitEffect", widget.ProgressTarget());
    widget.OnTokenReached(unlockedTileCount);
}

// The strings come by value because the coroutine still reads the hit name after its awaits, when
// a caller's temporary would be gone.
Task<> TileUnlockRewards::FlyToken(const Tile* tile, std::string token, std::string hit, Vec3 target)
{
    auto& flying = _effects.GetEffect<UIProgressTokenEffect>(token);
    co_await flying.Play(_rewardStage.transform().ToWorld(tile->PlaceOnScreen()));
    co_await Delay(100ms);
    co_await flying.Collect(target);
    _effects.GetEffect<UIHitEffect>(hit).Play(target);
}

} // namespace game
