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
    // Others may be built meanwhile.
    const int unlocked = _mapData.GetUnlockedTileCount();
    const std::vector<Reward>& gains = _mapData.GetTileUnlockGains(tier);
    const Task<> rewards = tile->HandOver(gains, between);
    co_await tile->WaitUnlockTileEffect();
    const Task<> progress = AnimateMetaProgress(tile, unlocked, between * gains.size());
    co_await tile->AnimateTileProgressOnUnlocked(between * (gains.size() + 1));
    co_await rewards;
    co_await progress;
}

Task<> TileUnlockRewards::AnimateMetaProgress(const Tile* tile, int unlockedTileCount, Seconds delay)
{
    co_await Delay(delay);
    auto& token = _effects.GetEffect<UIProgressTokenEffect>("UIEpisodeProgressEffect");
    co_await token.Play(_rewardStage.transform().ToWorld(tile->PlaceOnScreen()));
    co_await Delay(100ms);
    MapProgressWidget& widget = _metaScreen.Progress();
    const Vec3 target = widget.ProgressTarget();
    co_await token.Collect(target);
    _effects.GetEffect<UIHitEffect>("UIProgressHitEffect").Play(target);
    widget.OnTokenReached(unlockedTileCount);
}

} // namespace game
