#pragma once

#include "engine/Listeners.h"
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

    // For the board. The event has begun.
    Listeners<> OnBetChanged;
    Listeners<> OnDiceCountUpdated;

    void IncreaseBetMultiplier();
    // The player may not be able to pay for a roll any more.
    void AdjustBetMultiplierWithCurrentDice();
    // The player has enough dice. All that the roll brings is the player's when this returns, whatever
    // happens then; the rewards are granted unclaimed.
    DiceAndCookTurn RollDice();

    // Ends an event whose time is up. The rewards are granted unclaimed, and only once: again there are none.
    std::vector<Reward> ClaimGameEndRewards();
    // The player has seen how it ended.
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
    // The one that is being filled, or the last one.
    const DiceAndCookLiveopsStage& ReportedStage() const;
    std::string ProgressIn(const DiceAndCookLiveopsStage& stage) const;
    static std::string StatusIn(const DiceAndCookLiveopsStage& stage, const DiceAndCookLiveopsData& data);
    void MakeRoom();
    // How many dice there are. Some may still have to fly there.
    void UpdateNotificationWithDiceCount(int flying = 0);

    Clock& _clock = inject;

    Handle<MetaLiveopsButtonWidget> _button;
};

} // namespace game
