#include "meta/map/tiles/CityTourTile.h"

#include "economy/RewardManager.h"
#include "engine/Frame.h"
#include "meta/liveops/LiveopsRewardPopup.h"
#include "meta/map/TileUnlockRewards.h"
#include "meta/map/tiles/TileRewardsAttention.h"
#include "meta/map/tour/CityTourManager.h"
#include "ui/attention/AttentionManager.h"
#include "ui/popups/PopupManager.h"

namespace game {

REGISTER_COMPONENT(CityTourTile, Tile);

void CityTourTile::OnUnlockRecorded()
{
    _rewards = _cityTour.OnCityTourTileUnlocked();
}

void CityTourTile::PreUnlock()
{
    if (_rewards.empty())
        return;
    _attention = &_attentionManager.RequestAttention<TileRewardsAttention>();
    _attentionManager.AddAndStart(*_attention);
}

Task<> CityTourTile::AnimateTileProgressOnUnlocked(Seconds delay)
{
    co_await Delay(delay);
    co_await _unlockRewards.FlyToken(this, "CityTourProgressEffect", "CityTourProgressHitEffect",
                                     _cityTour.ProgressTarget());
    co_await _cityTour.OnTicketReached();
    if (_rewards.empty())
        co_return;
    const Popup* const popup = co_await _popupManager.ShowAsyncAndStart(
        "liveops_reward",
        LiveopsRewardPopupData{.Sets = {{.Title = "city_tour_reward_logo",
                                         .Rewards = _rewards,
                                         .OnRewardsClaimed = [this] { _claimed.Complete(); }}},
                               .Group = _attention->Group()});
    _attention->RewardsShown.Complete();
    if (popup != nullptr)
        co_await _claimed;
    else
        _rewardManager.ClaimRewards(_rewards);
    if (_cityTour.IsCompleted())
        _cityTour.HideButton();
}

void CityTourTile::OnClicked()
{
    Tile::OnClicked();
    _cityTour.ShowPopup(Data().Id);
}

} // namespace game
