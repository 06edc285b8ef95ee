/*
 * Runs an event that pays rewards at rising token counts. Unlocking its tile begins a run, after a
 * run that is still going has been paid out and reported; AddTokens() then moves the progress on,
 * pays the steps it reaches and ends the event with the last one. Progress is kept behind
 * Progress() and SetProgress(), so a change counts only once it is written back. Which step is
 * next and whether the event is won both follow from LastClaimedStep.
 */
#include "liveops/steps/StepLiveopsController.h"

#include "app/time/DateProvider.h"
#include "economy/RewardManager.h"
#include "engine/Log.h"
#include "liveops/LiveopsManager.h"
#include "meta/liveops/MetaLiveopsButtonWidget.h"
#include "meta/liveops/MetaRewardTracker.h"
#include "meta/liveops/RewardTrackerWidget.h"
#include "meta/map/episodes/EpisodeData.h"

#include <algorithm>
#include <fmt/format.h>
#include <iterator>

namespace game {

namespace {

constexpr std::string_view StepLiveopsControllerTag = "Liveops";

// The player is reminded so long before the end.
constexpr Ticks StepEventReminderTime = std::chrono::hours(1);

} // namespace

std::string StepLiveopsController::ProgressText() const
{
    // Gives "0/0" for an event that has never run, since Goal() is 0 without steps.
    return fmt::format("{}/{}", Progress().Collected, Goal());
}

LiveOpsProgressData StepLiveopsController::GetLiveOpsProgressData(int tokens)
{
    LiveOpsProgressData data = BaseLiveopsController::GetLiveOpsProgressData(tokens);
    data.TotalCollectedTokenCountWithPromised += Progress().Collected;
    // Lists the unpaid steps that the total would reach, without paying them. With steps at 5, 10
    // and 20, the first one paid, 7 tokens collected and 4 from the base class, the total is 11
    // and only the step at 10 is added.
    for (std::size_t step = NextStep();
         step < Steps().size() && Steps()[step].Count <= data.TotalCollectedTokenCountWithPromised; ++step)
        data.RewardSteps.push_back(Steps()[step]);
    return data;
}

bool StepLiveopsController::OnTileUnlocked(const EpisodeTile& tile, int episodeIndex)
{
    const auto data = tile.GetCustomData<StepEventTileData>();
    if (!data) {
        Log::E(StepLiveopsControllerTag, "{} can't begin: its tile doesn't say how.", Id());
        return false;
    }
    // The old run has to be paid and reported before Begin(), because its steps and progress are
    // read through the same methods that describe the new run afterwards.
    if (State() == LiveopsState::Started) {
        GiveAllRemainingGifts();
        ReportFinish();
    }
    Begin(*data, episodeIndex, _dateProvider.Now() + std::chrono::minutes(data->TimeInMinutes));
    OnBegun();
    return true;
}

// Gives the player all rewards that are left when the next event of its kind begins before this one ends.
void StepLiveopsController::GiveAllRemainingGifts()
{
    Log::I(StepLiveopsControllerTag, RemainingGiftsMessage());
    std::vector<Reward> gifts;
    for (std::size_t step = NextStep(); step < Steps().size(); ++step)
        std::ranges::copy(Steps()[step].Rewards, std::back_inserter(gifts));
    // LastClaimedStep isn't moved on here, so another call before Begin() would give the same
    // rewards again.
    _rewardManager.GiveRewards(gifts, Id(), Grant::Claimed);
    ReportClaim(gifts);
}

void StepLiveopsController::AddTokens(int tokens)
{
    // Taken before the progress changes, so that tokens added to an event that is already won
    // don't report its finish again.
    const bool wasWon = IsWon();
    StepProgress progress = Progress();
    // Tokens beyond the goal are dropped: with a goal of 40, 37 collected and 5 new ones,
    // LastCollected becomes 3 and Collected 40.
    progress.LastCollected = std::min(tokens, Goal() - progress.Collected);
    progress.Collected += progress.LastCollected;
    SetProgress(progress);
    // One level may reach several steps. GiveNextStep() moves NextStep() on, and IsWon() is tested
    // first so that the index can't pass the last step.
    while (!IsWon() && Steps()[NextStep()].Count <= progress.Collected)
        GiveNextStep();
    if (IsWon() && State() == LiveopsState::Started) {
        SetState(LiveopsState::Ended);
        OnEnded();
    } else if (IsWon() && !wasWon) {
        // The time ran out during the level, which was reported as a loss.
        ReportFinish();
    }
}

void StepLiveopsController::GiveNextStep()
{
    // Copied before SetProgress(), after which NextStep() already means the following step.
    const std::vector<Reward> rewards = Steps()[NextStep()].Rewards;
    StepProgress progress = Progress();
    ++progress.LastClaimedStep;
    SetProgress(progress);
    _rewardManager.GiveRewards(rewards, Id(), Grant::Unclaimed);
    _metaRewardTracker.GiveRewards(Id(), rewards);
    ReportClaim(rewards);
}

void StepLiveopsController::UpdateButton(MetaLiveopsButtonWidget& button)
{
    BaseLiveopsController::UpdateButton(button);
    std::vector<RewardTrackerWidgetData> steps;
    for (const LiveopsStep& step : Steps())
        steps.push_back({.Step = step.Count, .Rewards = step.Rewards});
    // The tokens of the last level still have to fly to the button, so it doesn't count them yet.
    const int flying = _liveopsManager.FindWinToShow(*this) != nullptr ? Progress().LastCollected : 0;
    // With 12 tokens collected, 3 of them still to fly, the tracker starts at 9.
    button.Tracker()->Initialize(std::move(steps), Progress().Collected - flying);
}

std::optional<BaseLiveopsController::Reminder> StepLiveopsController::GetNotification() const
{
    if (State() != LiveopsState::Started)
        return std::nullopt;
    // With 150 minutes left the reminder is due in 90. With 40 left the delay is negative, and
    // there is no reminder.
    const Ticks delay = *EndTime() - _dateProvider.Now() - StepEventReminderTime;
    if (delay < Ticks::zero())
        return std::nullopt;
    return MakeReminder(delay);
}

} // namespace game
