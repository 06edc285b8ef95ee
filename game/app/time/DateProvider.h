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

// The game's clock, which doesn't follow when the player sets the device's clock: it adds the time since boot
// to a trusted moment. The server's time corrects it.
class DateProvider : public Initializable {
public:
    void Initialize() override;

    Date Now() const;

private:
    // The trusted moment, with the time since boot at that moment. It is kept in GlobalPrefs.
    struct Anchor {
        Date Time;
        std::chrono::milliseconds SinceBoot{0};
        // Whether the device's clock agreed with the server's latest time.
        bool IsConsistent = true;

        std::string ToString() const;
    };

    void OnServerTimeReceived(const ServerTimeReceivedSignal& signal);
    void ForceUpdateServerTime(const ForceUpdateServerTimeSignal& signal);

    bool IsDeviceClockWrong() const;
    std::chrono::milliseconds SinceAnchor() const;
    void SetAnchor(Date time, bool isConsistent, std::string_view reason);

    SignalBus& _bus = inject;
    Clock& _clock = inject;
    GlobalPrefs& _globalPrefs = inject;

    Anchor _anchor;
};

} // namespace game
