/*
 * Runs a timed board event in which won levels bring dice, rolls spend them, and the cells they
 * lead to bring the player through the stages. OnTileUnlocked() turns a tile's custom data into
 * the record that the other methods read through Record() and change through Write(). RollDice()
 * plays a turn on it, stores the result, then refreshes the button, reports and sends. Once the
 * state is Ended, StoreEnd() grants the end rewards and moves it to Claimed. Methods that
 * dereference Record() unchecked need an event that has begun.
 */
#include "liveops/dice/DiceAndCookTileLiveopsController.h"

#include "app/persistence/Prefs.h"
#include "app/time/DateProvider.h"
#include "board/level/LastPlayedLevelData.h"
#include "economy/CommonModel.h"
#include "economy/RewardManager.h"
#include "engine/Random.h"
#include "engine/container/SignalBus.h"
#include "engine/device/Clock.h"
#include "liveops/LiveopsManager.h"
#include "liveops/LiveopsSignals.h"
#include "liveops/dice/DiceAndCookSignals.h"
#include "liveops/popups/LiveopsPopupData.h"
#include "meta/liveops/MetaLiveopsButtonWidget.h"
#include "meta/map/episodes/EpisodeData.h"
#include "ui/popups/PopupManager.h"

#include <algorithm>
#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace game {

namespace {

// The player is reminded so long before the end, but not at night.
constexpr Ticks DiceReminderTime = std::chrono::hours(12);
// Both are counted from local midnight. The end is excluded, so a reminder for 09:00 sharp isn't
// moved.
constexpr Ticks NightBegins = std::chrono::hours(2), NightEnds = std::chrono::hours(9);

// The names serve twice: as tile types in roll reports, and as the text that replaces an unknown
// cell type in OnTileUnlocked().
std::string NameOfType(DiceAndCookBoardStepRewardType type)
{
    return type == DiceAndCookBoardStepRewardType::Token  ? "token"
           : type == DiceAndCookBoardStepRewardType::Dice ? "dice"
                                                          : "miss";
}

} // namespace

DiceAndCookTileLiveopsController::DiceAndCookTileLiveopsController()
    : RecordedLiveopsController({.Id = "dice_and_cook",
                                 .AnalyticsShortName = "DiceAndCook",
                                 .NotificationName = "Dice And Cook",
                                 .PreLevelTriggerFrom = TriggerFrom::DiceAndCook,
                                 .StartedPriority = AttentionPriorities::DiceAndCookStarted,
                                 .LostPriority = AttentionPriorities::DiceAndCookLost,
                                 .WonPriority = AttentionPriorities::DiceAndCookLost,
                                 .IsAnnounced = true})
{
}

std::optional<Date> DiceAndCookTileLiveopsController::EndTime() const
{
    return Record() != nullptr ? std::optional(Record()->EndTime) : std::nullopt;
}

bool DiceAndCookTileLiveopsController::IsWon() const
{
    // The win is read from the stages and not from State(), so RollDice() can ask for it right
    // after the turn that claimed the last one.
    return Record() != nullptr && IsLastStageClaimed(*Record());
}

void DiceAndCookTileLiveopsController::ShowCurrentPopup(std::string trigger)
{
    // Only the popup for the end gets the trigger. In states other than Started and Ended nothing
    // is shown.
    if (State() == LiveopsState::Started)
        _popupManager.Show(Id());
    else if (State() == LiveopsState::Ended)
        _popupManager.Show(Id() + "_ended",
                           LiveopsPopupData{.LiveopsId = Id(), .Trigger = std::move(trigger)});
}

// The bet is adjusted here because RollDice() doesn't do it: a turn can be stored with its dice
// spent while the old, higher bet still stands.
Task<> DiceAndCookTileLiveopsController::Init()
{
    co_await RecordedLiveopsController::Init();
    // The game may have ended before the last turn was over.
    if (State() == LiveopsState::Started)
        AdjustBetMultiplierWithCurrentDice();
}

// Starts the event, in an order that matters. The tile's data is checked first, so that a tile
// without it leaves an older event untouched. MakeRoom() then settles the old record before
// BeginRecord() puts the new one in.
bool DiceAndCookTileLiveopsController::OnTileUnlocked(const EpisodeTile& tile, int episodeIndex)
{
    auto data = tile.GetCustomData<DiceAndCookTileCustomData>();
    if (!data) {
        Log::E(Tag, "{} can't begin: its tile doesn't say how.", Id());
        return false;
    }
    // An unknown type doesn't stop the event. The cell becomes a miss instead of being removed, so
    // the cells behind it keep their positions.
    for (DiceAndCookLiveopsBoardStep& step : data->BoardSteps)
        if (!step.FindBoardStepRewardType()) {
            Log::E(Tag, "The board of {} has a cell of an unknown type: '{}'.", Id(), step.RewardType);
            step.RewardType = NameOfType(DiceAndCookBoardStepRewardType::Miss);
        }
    MakeRoom();

    DiceAndCookLiveopsData record;
    record.Stages = std::move(data->Stages);
    record.BoardSteps = std::move(data->BoardSteps);
    record.EpId = _commonModel.CurrentEpisode();
    record.EpIndex = episodeIndex;
    // With 2880 minutes the event ends 48 hours from now. EventDuration keeps the plain number for
    // DurationInMinutes().
    record.EndTime = _dateProvider.Now() + std::chrono::minutes(data->TimeInMinutes);
    record.DiceCount = data->InitialDiceAmount;
    record.EarnedDiceAmountPerLevel = data->EarnedDicePerWin;
    record.DiceSpendAmountPerRoll = data->DiceSpendAmountPerRoll;
    record.GameEndRewards = std::move(data->GameEndRewards);
    record.EventDuration = data->TimeInMinutes;
    BeginRecord(std::move(record));
    // Must follow BeginRecord(), because ReportDetails() reads the new record.
    OnBegun(ReportDetails());
    return true;
}

// Ends an old event before the next one of its kind begins, and gives the player the end rewards that he
// hasn't got yet. Nothing is sent to the server: the tile that starts the new event isn't stored yet.
void DiceAndCookTileLiveopsController::MakeRoom()
{
    // Remembered before the state changes: the finish is reported here only for an event that was
    // still running.
    const bool hasRun = State() == LiveopsState::Started;
    if (hasRun)
        SetState(LiveopsState::Ended);
    // StoreEnd() grants the rewards unclaimed, so they are claimed here at once. For an event that
    // is already Claimed it returns an empty list.
    _rewardManager.ClaimRewards(StoreEnd());
    if (hasRun)
        ReportFinish();
}

void DiceAndCookTileLiveopsController::IncreaseBetMultiplier()
{
    const int before = GetCurrentBetMultiplier(*Record());
    // Without the qualifier the name would mean this method, which takes no record.
    Write([](DiceAndCookLiveopsData& data) { game::IncreaseBetMultiplier(data); });
    OnBetChanged.Tell();
    _bus.Fire(AnalyticsDiceAndCookBetChangedSignal{
        .Status = StatusReport(), .PreviousBet = before, .CurrentBet = GetCurrentBetMultiplier(*Record())});
}

void DiceAndCookTileLiveopsController::AdjustBetMultiplierWithCurrentDice()
{
    if (HasEnoughDices(*Record()))
        return;
    // The record is written only if the index changes, but once the dice don't suffice the
    // listeners are told either way.
    if (const int bet = FindAffordableBet(*Record()); bet != Record()->CurrentBetMultiplierIndex)
        Write([bet](DiceAndCookLiveopsData& data) { data.CurrentBetMultiplierIndex = bet; });
    OnBetChanged.Tell();
}

DiceAndCookTurn DiceAndCookTileLiveopsController::RollDice()
{
    const int diceNumber = Random::Range(1, 7);
    DiceAndCookTurn turn;
    // The roll and what it brings belong together, whenever the game ends.
    _databaseManager.User().Write([&] {
        // PlayTurn() changes the record and returns what has happened; the reports below need that
        // after the write.
        Write([&](DiceAndCookLiveopsData& data) { turn = PlayTurn(data, diceNumber); });
        if (!turn.HasCompletedStage)
            return;
        _rewardManager.GiveRewards(turn.Rewards, Id(), Grant::Unclaimed);
        // Flushed inside the outer write, so that the game can't end between the stored turn and
        // the stored rewards.
        _userPrefs.ForceFlush();
    });
    UpdateNotificationWithDiceCount();
    OnDiceCountUpdated.Tell();

    const DiceAndCookLiveopsData& data = *Record();
    const auto& step = data.BoardSteps[static_cast<std::size_t>(turn.ToCell)];
    // The roll is reported before the stage that it has completed.
    DiceAndCookLiveopsData rolled = data;
    // If the turn has completed a stage, the record already counts it as claimed, so the copy is
    // set back. For a turn in stage 2 LastClaimedStage becomes 1, and 2 is the current stage
    // again. After the last stage this also lets GetCurrentStageData() find one, which the next
    // report dereferences.
    rolled.LastClaimedStage = turn.Stage - 1;
    rolled.CurrentTokenCount = turn.TokenCount;
    _bus.Fire(AnalyticsDiceAndCookRollSignal{.Status = StatusIn(*GetCurrentStageData(rolled), rolled),
                                             .BetMultiplier = GetCurrentBetMultiplier(data),
                                             .DiceNumber = diceNumber,
                                             .TileType = NameOfType(turn.RewardType),
                                             .TileValue = step.Amount});
    // Unlike the roll, the claim is reported with the real record, in which the stage is already
    // claimed.
    if (turn.HasCompletedStage) {
        const DiceAndCookLiveopsStage& stage = data.Stages[static_cast<std::size_t>(turn.Stage)];
        _bus.Fire(AnalyticsLiveopsClaimSignal{.Name = std::string(Traits().AnalyticsShortName),
                                              .Rewards = turn.Rewards,
                                              .Progress = ProgressIn(stage),
                                              .CustomData = {{"dc_status", StatusIn(stage, data)}}});
    }
    // Comes after both reports and before the send, so that the server gets the record as the end
    // has left it.
    if (IsWon())
        OnEnded();
    Launch(SendToBackend());
    return turn;
}

std::vector<Reward> DiceAndCookTileLiveopsController::GiveGameEndRewards()
{
    std::vector<Reward> rewards = StoreEnd();
    if (!rewards.empty())
        Launch(SendToBackend());
    return rewards;
}

std::vector<Reward> DiceAndCookTileLiveopsController::StoreEnd()
{
    // Keeps the rewards from being granted twice: Claimed means that they were. A running event
    // has to be set to Ended first, as MakeRoom() does.
    if (State() != LiveopsState::Ended)
        return {};
    // Copied before the state changes, so the list doesn't depend on what SetState() does to the
    // record.
    const std::vector<Reward> rewards = Record()->GameEndRewards;
    _databaseManager.User().Write([&] {
        SetState(LiveopsState::Claimed);
        _rewardManager.GiveRewards(rewards, Id(), Grant::Unclaimed);
        _userPrefs.ForceFlush();
    });
    return rewards;
}

void DiceAndCookTileLiveopsController::OnLiveopsEnded()
{
    _bus.Fire(LiveopsCompletePopupDismissedSignal{Id()});
}

int DiceAndCookTileLiveopsController::CountTokens(const LastPlayedLevelData& level) const
{
    // The multiplier is that of the level just played, not the bet on the dice board. With 5 dice
    // per win and a multiplier of 2 the level brings 10.
    return Record()->EarnedDiceAmountPerLevel * level.CurrentBetMultiplier;
}

LiveOpsProgressData DiceAndCookTileLiveopsController::GetLiveOpsProgressData(int tokens)
{
    LiveOpsProgressData data = BaseLiveopsController::GetLiveOpsProgressData(tokens);
    // The dice in stock are added to the base's total: 10 there and 4 in stock make 14.
    data.TotalCollectedTokenCountWithPromised += Record()->DiceCount;
    return data;
}

void DiceAndCookTileLiveopsController::AddTokens(int tokens)
{
    // What the base class calls tokens are dice here. The record's CurrentTokenCount is something
    // else: it counts towards a stage's RequiredTokenCount.
    Write([tokens](DiceAndCookLiveopsData& data) { IncreaseDiceAmount(data, tokens); });
}

void DiceAndCookTileLiveopsController::SetState(LiveopsState state)
{
    RecordedLiveopsController::SetState(state);
    // Comes after the base's call because the number depends on the state: once the event isn't
    // Started, it is hidden.
    UpdateNotificationWithDiceCount();
}

void DiceAndCookTileLiveopsController::UpdateButton(MetaLiveopsButtonWidget& button)
{
    RecordedLiveopsController::UpdateButton(button);
    _button = button;
    // The dice of the last level still have to fly to the button, so it doesn't count them yet.
    const LiveOpsProgressData* const won = _liveopsManager.FindWinToShow(*this);
    // With 12 dice, 5 of them from the last level, the button shows 7 until OnTokensArrived()
    // makes it 12.
    UpdateNotificationWithDiceCount(won != nullptr ? won->Progress : 0);
}

void DiceAndCookTileLiveopsController::OnTokensArrived(MetaLiveopsButtonWidget&)
{
    UpdateNotificationWithDiceCount();
}

void DiceAndCookTileLiveopsController::UpdateNotificationWithDiceCount(int flying)
{
    if (!_button)
        return;
    using Style = MetaLiveopsButtonWidget::NotificationStyle;
    // Record() is only touched while the event runs; otherwise there may be none.
    const int count = State() == LiveopsState::Started ? Record()->DiceCount - flying : 0;
    _button->SetNotification(count > 0 ? Style::Red : Style::Hidden, fmt::to_string(count));
}

std::optional<BaseLiveopsController::Reminder> DiceAndCookTileLiveopsController::GetNotification() const
{
    if (State() != LiveopsState::Started)
        return std::nullopt;
    // If the event ends in 20 hours, the delay is 8 hours. At 22:00 that means 06:00, which is
    // night, so 3 hours are added and the reminder comes at 09:00. The night shifts it by at most
    // 7 hours, so at least 5 remain until the end.
    Ticks delay = Record()->EndTime - _dateProvider.Now() - DiceReminderTime;
    if (delay < Ticks::zero())
        return std::nullopt;
    const LocalDate moment = _clock.ToLocal(_clock.Now() + delay);
    // Rounding down to whole days gives midnight, so the difference is the time of day.
    const Ticks hour = moment - std::chrono::floor<std::chrono::days>(moment);
    if (hour >= NightBegins && hour < NightEnds)
        delay += NightEnds - hour;
    return MakeReminder(delay);
}

std::string DiceAndCookTileLiveopsController::FindFault(const DiceAndCookLiveopsData& record) const
{
    // Without the qualifier this method would call itself forever.
    return game::FindFault(record);
}

const DiceAndCookLiveopsStage& DiceAndCookTileLiveopsController::ReportedStage() const
{
    const DiceAndCookLiveopsStage* const current = GetCurrentStageData(*Record());
    // Needs at least one stage, since back() of an empty vector is undefined.
    return current != nullptr ? *current : Record()->Stages.back();
}

std::string DiceAndCookTileLiveopsController::ProgressIn(const DiceAndCookLiveopsStage& stage) const
{
    return fmt::format("{}/{}", Record()->CurrentTokenCount, stage.RequiredTokenCount);
}

// Takes the data as an argument instead of reading Record(), so that RollDice() can pass its
// adjusted copy.
std::string DiceAndCookTileLiveopsController::StatusIn(const DiceAndCookLiveopsStage& stage,
                                                       const DiceAndCookLiveopsData& data)
{
    // With 3 stages and none claimed, LastClaimedStage is -1 and both numbers become 1. With all
    // claimed it is 2, and both become 3. The clamp needs at least one stage.
    const auto countedFromOne = [&](int index) {
        return std::clamp(index + 1, 1, static_cast<int>(data.Stages.size()));
    };
    return Json{
        {"dc_inv",      data.DiceCount                           },
        {"pre_stg",     countedFromOne(data.LastClaimedStage)    },
        {"cur_stg",     countedFromOne(data.LastClaimedStage + 1)},
        {"pre_tkn",     data.PreviousTokenCount                  },
        {"cur_tkn",     data.CurrentTokenCount                   },
        {"pre_stg_tkn", stage.RequiredTokenCount                 }
    }
        .dump();
}

std::map<std::string, std::string> DiceAndCookTileLiveopsController::ReportDetails() const
{
    return {
        {"dc_status", StatusReport()}
    };
}

} // namespace game
