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
    // The present time while it isn't active.
    Date GetEndTime() const;
    // The end if the player claimed all minutes now.
    Date GetGrantedEndTime() const;

    void Increment(int minutes, Grant grant = Grant::Claimed);
    // Claims minutes that were granted unclaimed. If there are fewer, it only logs an error.
    void Claim(int minutes);
    // Replaces the end, for example by the server's, and drops unclaimed minutes.
    void SetEndTime(Date end);
    void Deactivate() { SetEndTime({}); }

    // Called each second. Calls those of the Events that are due.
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
