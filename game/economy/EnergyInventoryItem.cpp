/*
 * Works out energy from the clock: it keeps the time at which the next unit is due, and OnSecond
 * adds whatever has come due since. Initialize has to come first, as it sets up the amount, the
 * cap and the interval. Changes of the cap, the interval or the amount through ChangeRefill, Spend
 * and Set end in OnSecond too, so the countdown is reported without waiting for the next second.
 * SetRefillTime also saves the time, which lets the next start count the hours in which the game
 * was closed.
 */
#include "economy/EnergyInventoryItem.h"

#include "app/persistence/Prefs.h"
#include "app/time/DateProvider.h"
#include "app/time/TimerService.h"
#include "engine/container/SignalBus.h"

#include <algorithm>

namespace game {

namespace {

constexpr std::string_view RefillTimeKey = "Energy_energy_refill";

} // namespace

void EnergyInventoryItem::Initialize(std::chrono::minutes refillInterval, int cap)
{
    _count.Initialize("Energy", cap,
                      [this](const AmountChange& change) { _bus.Fire(EnergyChangedSignal{change}); });
    _refillTime = std::max(_userPrefs.GetDate(RefillTimeKey, _dateProvider.Now()), Date());
    _refillInterval = refillInterval;
    _cap = cap;
    // Needs the fields set above, and adds the units that came back while the game was closed.
    OnSecond();
}

void EnergyInventoryItem::ChangeRefill(std::chrono::minutes interval, int cap)
{
    const bool wasFull = IsFull();
    _refillInterval = interval;
    _cap = cap;
    OnRefillNeeded(wasFull);
}

Date EnergyInventoryItem::GetRefillTime() const
{
    return IsFull() ? _dateProvider.Now() : _refillTime;
}

void EnergyInventoryItem::Spend(int amount)
{
    if (!_count.HaveEnough(amount))
        return;
    // Has to be read before the amount falls. At a cap of 100, spending 10 of 105 leaves 95 and
    // starts a new interval; spending 10 more leaves the running interval alone.
    const bool wasFull = IsFull();
    _count.Decrement(amount);
    OnRefillNeeded(wasFull);
}

void EnergyInventoryItem::RestartRefill()
{
    SetRefillTime(_dateProvider.Now() + _refillInterval);
}

bool EnergyInventoryItem::SetFull()
{
    if (IsFull())
        return false;
    _count.Increment(_cap - EnergyCount());
    return true;
}

void EnergyInventoryItem::Set(int amount, std::optional<Date> refillTime)
{
    _count.Set(amount);
    SetRefillTime(refillTime.value_or(_dateProvider.Now()));
    OnSecond();
}

void EnergyInventoryItem::OnSecond()
{
    if (IsFull())
        return;
    const Date now = _dateProvider.Now();
    if (_refillTime <= now) {
        // The unit due at _refillTime itself counts too, hence the + 1. With an interval of 4
        // minutes, a refill time of 8:00 and the clock at 10:00, that is 120 / 4 + 1 = 31 units,
        // and the next one is due at 10:04, which is later than now.
        const auto units = (now - _refillTime) / _refillInterval + 1;
        SetRefillTime(_refillTime + units * _refillInterval);
        // Only the room below the cap is filled: at 90 of 100, 31 units become 10. The minimum is
        // taken in 64 bits, before the cast to int.
        _count.Refill(static_cast<int>(std::min<std::int64_t>(units, _cap - EnergyCount())));
    } else if (_refillTime > now + _refillInterval) {
        // The clock was wrong and has been put right.
        SetRefillTime(now + _refillInterval);
    }
    if (IsFull())
        return;
    // More than zero and at most one interval, as the branches above have moved any other refill
    // time into that range.
    const Ticks remaining = _refillTime - now;
    _bus.Fire(EnergyRefillTimeUpdatedSignal{
        {.RemainingTimeData = remaining, .PrettyTime = _timerService.FormatString(remaining)}
    });
}

// Energy doesn't refill while it is full, so a full interval begins when it falls below the cap.
void EnergyInventoryItem::OnRefillNeeded(bool wasFull)
{
    if (wasFull && !IsFull())
        RestartRefill();
    OnSecond();
}

void EnergyInventoryItem::SetRefillTime(Date time)
{
    _refillTime = time;
    _userPrefs.SetDate(RefillTimeKey, time);
}

} // namespace game
