#pragma once

#include "engine/data/Date.h"

namespace engine {

// The clocks of the device. Game time is engine/Time.h.
class Clock {
public:
    // The device's date and time, which the player can also set back.
    virtual Date Now() const = 0;
    // The time since the device started, including sleep. The player can't change it.
    virtual std::chrono::milliseconds SinceBoot() const = 0;
    virtual LocalDate ToLocal(Date date) const = 0;

protected:
    ~Clock() = default;
};

class SystemClock final : public Clock {
public:
    Date Now() const override;
    std::chrono::milliseconds SinceBoot() const override;
    LocalDate ToLocal(Date date) const override;

    // Changes the time for this program only, not for the device. SinceBoot() moves by as much: a date
    // that moves alone would look like a player who has set the device's clock.
    void SetNow(Date now) { _ahead += now - Now(); }

private:
    Ticks _ahead{0};
};

// Moves only by Advance(), so that a run without a window is the same each time.
class VirtualClock final : public Clock {
public:
    Date Now() const override { return _now; }
    std::chrono::milliseconds SinceBoot() const override;
    LocalDate ToLocal(Date date) const override;

    // Changes the date as a player can: SinceBoot() isn't affected.
    void SetNow(Date now) { _now = now; }
    void SetTimeZone(std::chrono::minutes offset) { _offset = offset; }
    void Advance(Ticks elapsed);
    void Reboot() { _sinceBoot = Ticks(0); }

private:
    Date _now = std::chrono::sys_days(std::chrono::year(2026) / 6 / 1) + std::chrono::hours(10);
    Ticks _sinceBoot = std::chrono::hours(1);
    std::chrono::minutes _offset{0};
};

} // namespace engine
