/*
 * Runs DateProvider in a simulated process whose clock can be set, advanced and rebooted, and
 * measures how far the game's time ends up from the true one. Each case starts with an anchor that
 * is 3 h old, does something to the clock or sends a server signal, and runs 5 s more. The
 * expected error is 0 where the change is detected or corrected, and the size of the change where
 * the device's clock or the server is believed.
 */
#include "app/time/DateProvider.h"

#include "app/Signals.h"
#include "engine/container/SignalBus.h"
#include "engine/testing/CaughtLog.h"
#include "testing/TestProcess.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using engine::testing::CaughtLog;

using namespace std::chrono;

// The player sets the device's clock, whatever the true time is.
void Set(TestProcess& process, Ticks by)
{
    process.clock.SetNow(process.clock.Now() + by);
}
void Reboot(TestProcess& process)
{
    process.Stop();
    process.clock.Reboot();
    // The test adds the same 2 min to the time that has passed, so the two must change together.
    process.clock.Advance(2min);
    process.Start();
}
// A negative `aheadOfDevice` means that the device is fast: after Set by 5h, -5h gives the true
// time.
void TellServerTime(TestProcess& process, Ticks aheadOfDevice, float latency = 0)
{
    process.Bus().Fire(ServerTimeReceivedSignal{.ServerTime = process.clock.Now() + aheadOfDevice,
                                                .ResponseLatency = latency});
}

TEST(DateProvider, CannotBeMovedByThePlayer)
{
    const struct {
        const char* name;
        void (*happens)(TestProcess& process);
        // How far the game's time is from the true one afterwards.
        Ticks error;
    } cases[] = {
        {"nothing",                                           [](TestProcess&) {},                            0s  },
        {"set forward while it runs",                         [](TestProcess& p) { Set(p, 1h); },             0s  },
        {"set back before a start",
         [](TestProcess& p) {
             p.Stop();
             // The clock now shows 2 h since the anchor while 3 h have elapsed. They differ by
             // more than 10 min, so the anchor is kept.
             Set(p, -1h);
             p.Start();
         },                                                                                                   0s  },
        {"set forward before a start",
         [](TestProcess& p) {
             p.Stop();
             Set(p, 1h);
             p.Start();
         },                                                                                                   0s  },
        {"set by less than matters",
         [](TestProcess& p) {
             p.Stop();
             // 9 min lie within the tolerance, so the start takes over the device's clock, error
             // included.
             Set(p, 9min);
             p.Start();
         },                                                                                                   9min},
        // Only the server can tell.
        {"set while the device was off",
         [](TestProcess& p) {
             Set(p, 5h);
             // The time since boot is now below the anchor's, so the device's clock is believed
             // although it is 5 h ahead.
             Reboot(p);
         },                                                                                                   5h  },
        {"and the server tells",
         [](TestProcess& p) {
             Set(p, 5h);
             Reboot(p);
             TellServerTime(p, -5h);
             // This start must keep the server's time: the device's clock is still 5 h ahead, and
             // the stored flag says so.
             p.Restart();
         },                                                                                                   0s  },
        {"a wrong clock is set right, and the server agrees",
         [](TestProcess& p) {
             Set(p, -48h);
             // The start anchors the game's time to a clock that is 48 h behind. Setting the clock
             // right afterwards doesn't move the anchor, so only the server's signal can.
             Reboot(p);
             Set(p, 48h);
             TellServerTime(p, 0s);
         },                                                                                                   0s  },
        {"the server is as late as its answer",
         [](TestProcess& p) {
             Set(p, 10min + 1s);
             p.Restart();
             // The difference of 10 min 1 s is below 10 min plus 2 s of latency, so the device's
             // clock counts as right. The game's time is right as well, and the anchor stays.
             TellServerTime(p, -10min - 1s, 2);
         },                                                                                                   0s  },
        {"the server takes over the progress",
         [](TestProcess& p) { p.Bus().Fire(ForceUpdateServerTimeSignal{.ServerTime = p.clock.Now() + 1s}); },
         1s                                                                                                       },
    };
    const CaughtLog log;
    for (const auto& [name, happens, error] : cases) {
        SCOPED_TRACE(name);
        TestProcess process;
        // Gives the device a long uptime. The check for a restart compares spans of about 3 to 4 h
        // with it, and would believe the changed clock if the device had just been started.
        process.clock.Advance(24h);
        process.Restart();
        process.Run(3h);
        const Date start = process.Get<DateProvider>().Now();
        const milliseconds boot = process.clock.SinceBoot();
        happens(process);
        process.Run(5s);
        // A lower time since boot than before tells that the case has rebooted the device.
        const Ticks passed = process.clock.SinceBoot() < boot ? Ticks(2min + 5s) : Ticks(5s);
        EXPECT_EQ(duration_cast<seconds>(process.Get<DateProvider>().Now() - start - passed),
                  duration_cast<seconds>(error));
    }
}

} // namespace
} // namespace game
