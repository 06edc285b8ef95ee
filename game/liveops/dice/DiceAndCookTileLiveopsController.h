#pragma once

#include "liveops/RecordedLiveopsController.h"
#include "liveops/dice/DiceAndCookRules.h"

namespace engine {
class Clock;
}

namespace game {

// Won levels bring dice. On a board of its own a hat walks as far as they show, and what it finds there lets
// a burger grow, layer by layer. The event ends with the last layer, or when its time is up.
class DiceAndCookTileLiveopsController : public RecordedLiveopsController<DiceAndCookLiveopsData> {
public:
    DiceAndCookTileLiveopsController();

    // For the dice board's popup. All of this requires that the event has begun.
    Listeners<> OnBetChanged;
    Listeners<> OnDiceCountUpdated;

    void IncreaseBetMultiplier();
    // Lowers the bet if the player hasn't enough dice for it.
    void AdjustBetMultiplierWithCurrentDice();
    // Call this only if the player has enough dice. All that the roll brings is stored when this returns. The
    // rewards are granted unclaimed.
    DiceAndCookTurn RollDice();

    // Closes an event whose time is up. Grants its last rewards, unclaimed, and returns them. Empty if they
    // were granted before.
    std::vector<Reward> GiveGameEndRewards();
    // Call this when the player has seen how the event has ended.
    void OnLiveopsEnded();

    // For reports.
    std::string StatusReport() const { return StatusIn(ReportedStage(), *Record()); }

    std::optional<Date> EndTime() const override;
    bool IsWon() const override;
    void ShowCurrentPopup(std::string trigger) override;

    bool CollectsTokens() const override { return true; }
    int CountTokens(const LastPlayedLevelData& level) const override;
    LiveOpsProgressData GetLiveOpsProgressData(int tokens) override;

    Task<> Init() override;
    bool OnTileUnlocked(const EpisodeTile& tile, int episodeIndex) override;
    void AddTokens(int tokens) override;
    void UpdateButton(MetaLiveopsButtonWidget& button) override;
    void OnTokensArrived(MetaLiveopsButtonWidget& button) override;
    std::optional<Reminder> GetNotification() const override;

protected:
    std::string FindFault(const DiceAndCookLiveopsData& record) const override;
    void SetState(LiveopsState state) override;
    int DurationInMinutes() const override { return Record()->EventDuration; }
    std::string ProgressText() const override { return ProgressIn(ReportedStage()); }
    std::map<std::string, std::string> ReportDetails() const override;

private:
    // The current stage, or the last one if all are completed.
    const DiceAndCookLiveopsStage& ReportedStage() const;
    std::string ProgressIn(const DiceAndCookLiveopsStage& stage) const;
    static std::string StatusIn(const DiceAndCookLiveopsStage& stage, const DiceAndCookLiveopsData& data);
    void MakeRoom();
    // Grants the last rewards and stores that with the event's end. The server doesn't hear of it here.
    std::vector<Reward> StoreEnd();
    // Shows the number of dice on the event's button, less those that still fly to it.
    void UpdateNotificationWithDiceCount(int flying = 0);

    Clock& _clock = inject;

    Handle<MetaLiveopsButtonWidget> _button;
};

} // namespace game
