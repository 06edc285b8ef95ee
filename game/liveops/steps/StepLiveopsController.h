#pragma once

#include "liveops/BaseLiveopsController.h"
#include "liveops/steps/StepEventTileData.h"

namespace game {

class MetaRewardTracker;

// How far the player is in an event with steps.
struct StepProgress {
    // Tokens collected so far, cut off at the last step's count.
    int Collected = 0;
    // How many of them the last won level has brought.
    int LastCollected = 0;
    // The last step that was paid, from 0. -1 before the first.
    int LastClaimedStep = -1;
};

// An event in which won levels bring tokens, and so many tokens pay rewards, step by step. It ends with its
// last step, or when its time is up. What the events collect stands in StepEvents.h.
class StepLiveopsController : public BaseLiveopsController {
public:
    using BaseLiveopsController::BaseLiveopsController;

    // Empty if the event has never run. Progress() then says that nothing was collected.
    virtual const std::vector<LiveopsStep>& Steps() const = 0;
    virtual StepProgress Progress() const = 0;
    // Tokens for the last step.
    int Goal() const { return Steps().empty() ? 0 : Steps().back().Count; }
    bool IsWon() const override { return !Steps().empty() && NextStep() == Steps().size(); }
    bool HasSteps() const override { return true; }
    int PaidSteps() const override { return Progress().LastClaimedStep + 1; }
    // "7/40"
    std::string ProgressText() const override;

    bool CollectsTokens() const override { return true; }
    LiveOpsProgressData GetLiveOpsProgressData(int tokens) override;

    bool OnTileUnlocked(const EpisodeTile& tile, int episodeIndex) override;
    void AddTokens(int tokens) override;
    std::optional<Reminder> GetNotification() const override;

protected:
    virtual void Begin(const StepEventTileData& tile, int episodeIndex, Date end) = 0;
    virtual void SetProgress(const StepProgress& progress) = 0;
    // What the log says when GiveAllRemainingGifts() is called.
    virtual std::string RemainingGiftsMessage() const
    {
        return "Giving all remaining gifts for " + Id() + ".";
    }

private:
    void UpdateButton(MetaLiveopsButtonWidget& button) override;

    // The first that wasn't paid yet.
    std::size_t NextStep() const { return static_cast<std::size_t>(PaidSteps()); }
    void GiveNextStep();
    void GiveAllRemainingGifts();

    MetaRewardTracker& _metaRewardTracker = inject;
};

} // namespace game
