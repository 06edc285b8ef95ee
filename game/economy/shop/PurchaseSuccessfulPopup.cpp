#include "economy/shop/PurchaseSuccessfulPopup.h"

#include "economy/rewards/RewardVisual.h"
#include "engine/Frame.h"
#include "engine/text/Label.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/attention/AttentionManager.h"

#include <utility>

namespace game {

REGISTER_COMPONENT(PurchaseSuccessfulPopup, Popup);

namespace {

constexpr Seconds BetweenRewards = 50ms;
constexpr Seconds BetweenClaims = 60ms;

} // namespace

Task<> PurchaseSuccessfulPopup::OnPreShow()
{
    // The visuals now claim the rewards, even without the popup.
    _rewards = _rewardDistributeSystem.DistributeRewards(_data.PurchasedProducts.ToRewardList(),
                                                         {.Parent = &_rewardParent, .Scale = 1.95f});
    _background.SetAlpha(1);
    _tapToClaim.SetAlpha(0);
    return {};
}

Task<> PurchaseSuccessfulPopup::HandOver()
{
    for (const RewardVisualDistributeData& reward : _rewards) {
        if (&reward != &_rewards.front())
            co_await Delay(BetweenRewards);
        reward.RewardVisual->AnimateSpawn(reward.SpawnPoint);
    }
    co_await _tapToClaim.FadeTo(1, 0.2s);
    _touched.Reset();
    co_await _touched;
    const std::function<void()> onClaimed = std::exchange(_data.OnPurchaseClaimed, {});
    co_await Dismiss();
    if (onClaimed)
        onClaimed();
}

// The rewards fly to the counters if the player came to the shop from there. Otherwise they shrink in place.
// Meanwhile the popup below already has its shade back.
Task<> PurchaseSuccessfulPopup::OnPreDismissed()
{
    const AttentionManager::TouchLock touchLock(_attentionManager);
    if (_data.Trigger != ShopOpenTrigger::Hud) {
        co_await _rewardDistributeSystem.CollectRewards(std::move(_rewards), BetweenClaims,
                                                        RewardDestination::InPlace);
        co_return;
    }
    _background.FadeTo(0, 0.3s);
    _tapToClaim.FadeTo(0, 0.3s);
    co_await _rewardDistributeSystem.CollectRewards(std::move(_rewards), BetweenClaims);
}

Task<> PurchaseSuccessfulPopup::RequestDismissOnBlockerTouch()
{
    _touched.Complete();
    return {};
}

} // namespace game
