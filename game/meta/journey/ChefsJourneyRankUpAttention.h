#pragma once

#include "economy/ChefsJourneyManager.h"
#include "engine/container/Hooks.h"
#include "engine/tasks/Completion.h"
#include "engine/tasks/Task.h"
#include "ui/attention/Attention.h"

namespace game {

class AttentionManager;
class PopupManager;
class RewardDistributeSystem;
class RewardManager;

// A new rank on the map: its popup, then its rewards fly to their counters.
class ChefsJourneyRankUpAttention : public IAttention {
public:
    // The new ranks in ascending order, usually just one.
    void SetData(std::vector<ChefsJourneyRankUpSignal> rankUps) { _rankUps = std::move(rankUps); }

    Task<> Run() override;
    AttentionProperties GetProperties() const override;
    void OnAttentionCancelled(Stage) override;

private:
    std::vector<Reward> TakeRewards();
    void Finish();

    ChefsJourneyManager& _chefsJourney = inject;
    PopupManager& _popupManager = inject;
    RewardDistributeSystem& _distributeSystem = inject;
    RewardManager& _rewardManager = inject;

    std::vector<ChefsJourneyRankUpSignal> _rankUps;
    bool _isFinished = false;
    Completion _seen;
};

// Shows ranks on the map as soon as the player's XP have reached them.
class ChefsJourneyRankUps : public Initializable {
public:
    void Initialize() override;

private:
    void OnMilestoneReached();

    AttentionManager& _attentionManager = inject;
    ChefsJourneyManager& _chefsJourney = inject;
    SignalBus& _bus = inject;
};

} // namespace game
