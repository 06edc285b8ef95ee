/*
 * Collects the rewards of the last level by event and hands them to the popup in one go.
 * GiveRewards fills the list, and AddAttention moves it into an attention, which waits in the
 * queue for its turn. Once run, the attention waits for the bars and then opens the popup.
 */
#include "meta/liveops/MetaRewardTracker.h"

#include "engine/Frame.h"
#include "meta/liveops/MetaLiveopsButtons.h"
#include "ui/attention/AttentionManager.h"
#include "ui/popups/PopupManager.h"

#include <algorithm>

namespace game {

// Shows the rewards as soon as no progress bar moves any more. The tokens have arrived before. An event
// without a button has no bar and doesn't delay anything.
class ClaimTrackedRewardsAttention : public IAttention {
public:
    void SetData(std::vector<LiveopsRewards> rewards) { _rewards = std::move(rewards); }

    Task<> Run() override
    {
        // A bar counts as done when it has filled, so it may still be out when the popup opens.
        co_await Until([this] { return !_buttons.AreShowingProgress(); });
        co_await Delay(400ms);
        // The rewards are moved out, so an attention can show them only once.
        co_await _popupManager.ShowAsync("liveops_reward",
                                         LiveopsRewardPopupData{.Sets = std::move(_rewards)});
    }

    AttentionProperties GetProperties() const override
    {
        return {.Name = "meta_rewards",
                .Priority = AttentionPriorities::TrackedRewards,
                .Group = AttentionGroup::TrackedRewards,
                .Layer = AttentionLayers::Home,
                .ShouldLockInputWhileActive = true,
                .ShouldLockInputWhileInQueue = true};
    }

private:
    MetaLiveopsButtons& _buttons = inject;
    PopupManager& _popupManager = inject;

    std::vector<LiveopsRewards> _rewards;
};

void MetaRewardTracker::GiveRewards(std::string_view liveopsId, const std::vector<Reward>& rewards)
{
    // The title doubles as the key: a second call with the same id appends to the set that is
    // there. Equal rewards aren't added up; 10 and 20 coins stay two entries.
    const std::string title = std::string(liveopsId) + "_logo";
    auto event = std::ranges::find(_rewards, title, &LiveopsRewards::Title);
    if (event == _rewards.end())
        event = _rewards.insert(event, {.Title = title});
    event->Rewards.insert(event->Rewards.end(), rewards.begin(), rewards.end());
}

void MetaRewardTracker::AddAttention()
{
    if (_rewards.empty())
        return;
    auto& attention = _attentionManager.RequestAttention<ClaimTrackedRewardsAttention>();
    // Leaves the list empty, so that a second call doesn't show the same rewards again.
    attention.SetData(std::exchange(_rewards, {}));
    _attentionManager.AddInTurn(attention);
}

} // namespace game
