#pragma once

#include "engine/Forward.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/data/Date.h"

namespace engine {
class Clock;
}

namespace game {

class GlobalPrefs;
struct ForceUpdateServerTimeSignal;
struct ServerTimeReceivedSignal;

// The time that the game goes by. The player can't move it by setting the device's clock: it counts on from
// a moment that was right, by a clock that nobody can set. The server's time puts it right again.
class DateProvider : public Initializable {
public:
    void Initialize() override;

    Date Now() const;

private:
    // A moment that was right, with what the unsettable clock showed then. It is kept on the device.
    struct Anchor {
        Date Time;
        std::chrono::milliseconds SinceBoot{0};
        // Whether the device's clock agreed with the server when it was last heard.
        bool IsConsistent = true;
    };

    void OnServerTimeReceived(const ServerTimeReceivedSignal& signal);
    void ForceUpdateServerTime(const ForceUpdateServerTimeSignal& signal);

    bool IsDeviceClockWrong() const;
    std::chrono::milliseconds SinceAnchor() const;
    void SetAnchor(Date time, bool isConsistent);

    SignalBus& _bus = inject;
    Clock& _clock = inject;
    GlobalPrefs& _globalPrefs = inject;

    Anchor _anchor;
};

} // namespace game
