#pragma once

#include "economy/CountableInventoryItem.h"

namespace game {

class DateProvider;
class TimerService;

// A time in which the player has something for free. Further minutes are added at its end. Unclaimed ones
// don't run: their time begins when they are claimed, or at the next start of the game.
class LimitedTimeInventoryItem {
public:
    struct Events {
        std::function<void()> Activated = {};
        std::function<void(const RemainingTimeUpdate&)> Updated = {};
        std::function<void()> Deactivated = {};
    };

    void Initialize(const std::string& saveKey, Events events);

    bool IsActive() const;
    // Zero while it isn't active.
    Ticks RemainingTime() const;
    // Now while it isn't active.
    Date GetEndTime() const;

    void Increment(int minutes, Grant grant = Grant::Claimed);
    // Minutes that were granted unclaimed. More than that is refused, with a line in the log.
    void Claim(int minutes);
    // For those who decide from outside what the player has. Nothing stays unclaimed.
    void SetEndTime(Date end);
    void Deactivate() { SetEndTime({}); }

    // Tells what the time has changed.
    void OnSecond();

private:
    void Save();

    DateProvider& _dateProvider = inject;
    InventoryVersion& _version = inject;
    TimerService& _timerService = inject;
    UserPrefs& _userPrefs = inject;

    std::string _endKey;
    std::string _unclaimedKey;
    Events _events;
    Date _end;
    int _unclaimedMinutes = 0;
    bool _wasActive = false;
};

} // namespace game
