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

// A new rank on the map: its popup, then its rewards fly to their counters.
class ChefsJourneyRankUpAttention : public IAttention {
public:
    Task<> Run() override;
    AttentionProperties GetProperties() const override;

private:
    ChefsJourneyManager& _chefsJourney = inject;
    PopupManager& _popupManager = inject;
    RewardDistributeSystem& _distributeSystem = inject;

    Completion _seen;
};

// Shows new ranks on the map.
class ChefsJourneyRankUps : public Initializable {
public:
    void Initialize() override;
    // Queues the new ranks that the player hasn't seen. Call this when the map opens.
    void AddAttention();

private:
    AttentionManager& _attentionManager = inject;
    ChefsJourneyManager& _chefsJourney = inject;
    SignalBus& _bus = inject;
};

} // namespace game
