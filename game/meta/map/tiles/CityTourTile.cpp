/*
 * Tells the city tour about an unlocked landmark, then shows a token flying to it and a popup for
 * whatever rewards it returned. OnUnlockRecorded gets the rewards first, because PreUnlock and the
 * animation both depend on whether there are some.
 */
#include "meta/map/tiles/CityTourTile.h"

#include "engine/Frame.h"
#include "meta/liveops/LiveopsRewardPopup.h"
#include "meta/map/TileUnlockRewards.h"
#include "meta/map/tiles/TilePopupAttention.h"
#include "meta/map/tour/CityTourManager.h"
#include "ui/attention/AttentionManager.h"

namespace game {

REGISTER_COMPONENT(CityTourTile, Tile);

void CityTourTile::OnUnlockRecorded()
{
    _rewards = _cityTour.OnCityTourTileUnlocked();
}

void CityTourTile::PreUnlock()
{
    // Without rewards there will be no popup, so _attention stays unset. The animation returns on
    // the same condition before using it.
    if (_rewards.empty())
        return;
    _attention = &_attentionManager.RequestAttention<TilePopupAttention>();
    _attentionManager.AddAndStart(*_attention);
}

Task<> CityTourTile::AnimateTileProgressOnUnlocked(Seconds delay)
{
    co_await Delay(delay);
    co_await _unlockRewards.FlyToken(this, "CityTourProgressEffect", "CityTourProgressHitEffect",
                                     _cityTour.ProgressTarget());
    // The tour reacts once the token has landed, and before the rewards are shown.
    co_await _cityTour.OnTicketReached();
    if (_rewards.empty())
        co_return;
    const LiveopsRewardPopupData data{.Sets = {{.Title = "city_tour_reward_logo", .Rewards = _rewards}},
                                      .Group = _attention->Group()};
    co_await _rewardDistributeSystem.ShowPopup("liveops_reward", data, _rewards);
    _attention->IsOver.Complete();
    // Reached only after a popup, so the button stays in place until the rewards have been
    // presented.
    if (_cityTour.IsCompleted())
        _cityTour.HideButton();
}

void CityTourTile::OnClicked()
{
    Tile::OnClicked();
    _cityTour.ShowPopup(Data().Id);
}

} // namespace game
