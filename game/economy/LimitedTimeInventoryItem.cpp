/*
 * Keeps an end time and a number of unclaimed minutes, both stored in the prefs. Increment, Claim
 * and SetEndTime all end in Save, which writes the two values, raises the inventory version and
 * runs OnSecond, so listeners hear of a change at once. Initialize has to come first, since it
 * sets the keys and events that Save uses.
 */
#include "economy/LimitedTimeInventoryItem.h"

#include "app/persistence/Prefs.h"
#include "app/time/DateProvider.h"
#include "app/time/TimerService.h"
#include "economy/InventoryVersion.h"
#include "engine/Log.h"

#include <algorithm>

namespace game {

namespace {

// Later ends are reduced to this one, so that adding minutes can't overflow.
constexpr Date LastEnd = std::chrono::sys_days(std::chrono::year(9999) / 1 / 1);

} // namespace

void LimitedTimeInventoryItem::Initialize(const std::string& saveKey, Events events)
{
    _endKey = saveKey + "_end_tick";
    _unclaimedKey = saveKey + "_unclaimed_minutes";
    _events = std::move(events);
    _end = std::clamp(_userPrefs.GetDate(_endKey), Date(), LastEnd);
    // Taken from the loaded end, so time that is still running doesn't fire Activated at each
    // start. It has to precede Claim, whose OnSecond compares with it.
    _wasActive = IsActive();
    // The game ended before the player saw them.
    _unclaimedMinutes = std::max(0, _userPrefs.GetInt(_unclaimedKey));
    if (_unclaimedMinutes > 0)
        Claim(_unclaimedMinutes);
}

bool LimitedTimeInventoryItem::IsActive() const
{
    return _end > _dateProvider.Now();
}

Ticks LimitedTimeInventoryItem::RemainingTime() const
{
    return std::max(_end - _dateProvider.Now(), Ticks(0));
}

Date LimitedTimeInventoryItem::GetEndTime() const
{
    return std::max(_end, _dateProvider.Now());
}

Date LimitedTimeInventoryItem::GetGrantedEndTime() const
{
    // With 5 minutes running and 30 unclaimed, this is 35 minutes from now.
    return std::min(GetEndTime() + std::chrono::minutes(_unclaimedMinutes), LastEnd);
}

void LimitedTimeInventoryItem::Increment(int minutes, Grant grant)
{
    if (minutes < 0)
        throw std::invalid_argument(fmt::format("There are no {} minutes for {}.", minutes, _endKey));
    // Adds no more than the room that is left, so the sum can't overflow.
    if (grant == Grant::Unclaimed)
        _unclaimedMinutes += std::min(minutes, CountableInventoryItem::MostAmount - _unclaimedMinutes);
    else
        _end = std::min(GetEndTime() + std::chrono::minutes(minutes), LastEnd);
    Save();
}

void LimitedTimeInventoryItem::Claim(int minutes)
{
    if (minutes < 0 || minutes > _unclaimedMinutes) {
        Log::E("Minute to be claimed must be equal or less than _unclaimed minutes");
        return;
    }
    // Comes before Increment, which saves both values together.
    _unclaimedMinutes -= minutes;
    Increment(minutes);
}

void LimitedTimeInventoryItem::SetEndTime(Date end)
{
    _end = std::min(end, LastEnd);
    _unclaimedMinutes = 0;
    Save();
}

void LimitedTimeInventoryItem::Save()
{
    _userPrefs.SetDate(_endKey, _end);
    _userPrefs.SetInt(_unclaimedKey, _unclaimedMinutes);
    _version.Increase();
    OnSecond();
}

void LimitedTimeInventoryItem::OnSecond()
{
    const Ticks remaining = RemainingTime();
    const bool isActive = remaining > Ticks(0);
    // The new state is stored before the event runs, so each change is told once.
    if (std::exchange(_wasActive, isActive) != isActive)
        if (const auto& event = isActive ? _events.Activated : _events.Deactivated)
            event();
    if (isActive && _events.Updated)
        _events.Updated(
            {.RemainingTimeData = remaining, .PrettyTime = _timerService.FormatString(remaining)});
}

} // namespace game
