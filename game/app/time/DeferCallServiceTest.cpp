/*
 * Tests DeferCallService with a simulated clock: when calls run and in which order, what a
 * corrected clock changes, and what happens if a call cancels others, throws or loses its owner.
 * Each action appends its name to a string in Cook, and After advances the time and takes that
 * string, so one comparison shows both what ran and its order.
 */
#include "app/time/DeferCallService.h"

#include "app/Signals.h"
#include "app/time/DateProvider.h"
#include "engine/container/SignalBus.h"
#include "engine/testing/CaughtLog.h"
#include "testing/TestProcess.h"

#include <gtest/gtest.h>
#include <set>

namespace game {
namespace {

using namespace std::chrono;

struct Cook {
    std::string done;

    std::function<void()> Do(const char* name)
    {
        // Keeps the bare pointer, so `name` has to outlive the call, as a string literal does.
        return [this, name] { done += name; };
    }
};

struct Kitchen : TestProcess {
    Kitchen() { scene.Open(); }

    // Runs for `time` and returns what was done.
    std::string After(Ticks time)
    {
        Run(time);
        return std::exchange(cook.done, {});
    }

    DeferCallService& calls = Get<DeferCallService>();
    Container& scene = AddScene();
    // Must stay below `scene`, since members are initialized in this order. The scene owns the
    // cook, so closing it ends the cook's calls.
    Cook& cook = scene.Create<Cook>();
};

TEST(DeferCallService, CallsWhenTheTimeHasCome)
{
    Kitchen it;
    it.calls.DeferCall(&it.cook, Ticks(0), it.cook.Do("now "));
    it.calls.DeferCall(&it.cook, it.Get<DateProvider>().Now() - 1h, it.cook.Do("late "));
    it.calls.DeferCall(&it.cook, 5s, it.cook.Do("five "));
    const int stirring = it.calls.RepeatedDeferCall(&it.cook, 10s, it.cook.Do("stir "));

    // Both are due in the first tick, and the call added last runs first.
    EXPECT_EQ(it.After(1s), "late now ");
    EXPECT_EQ(it.After(3s), "");
    EXPECT_EQ(it.After(1s), "five ");
    // Missed calls aren't made up for, and the next period starts here.
    EXPECT_EQ(it.After(30s), "stir ");
    EXPECT_EQ(it.After(9s), "");
    // 9 s of the 10 s have passed. The reset starts a full period, so the call comes 10 s from
    // here and not after 1 s.
    EXPECT_TRUE(it.calls.ResetDeferredRepeatedCall(stirring));
    EXPECT_EQ(it.After(9s), "");
    EXPECT_EQ(it.After(1s), "stir ");
    EXPECT_TRUE(it.calls.CancelCall(stirring));
    // A cancelled call can no longer be found, so cancelling or resetting it again gives false.
    EXPECT_FALSE(it.calls.CancelCall(stirring));
    EXPECT_FALSE(it.calls.ResetDeferredRepeatedCall(stirring));
    EXPECT_EQ(it.After(1h), "");

    it.calls.RepeatedDeferCall(&it.cook, 5, 8, it.cook.Do("x"));
    std::set<int> periods;
    // `last` holds the second of the previous call, so the difference is the period. In 199 s at
    // least 28 periods of at most 7 s are drawn, enough to expect each value to turn up.
    for (int seconds = 1, last = 0; seconds < 200; ++seconds)
        if (it.After(1s) == "x")
            periods.insert(seconds - std::exchange(last, seconds));
    // The upper bound 8 is never drawn.
    EXPECT_EQ(periods, (std::set{5, 6, 7}));
}

TEST(DeferCallService, WaitsNoLongerWhenTheClockIsPutRight)
{
    Kitchen it;
    it.calls.DeferCall(&it.cook, 5s, it.cook.Do("five "));
    it.calls.RepeatedDeferCall(&it.cook, 10s, it.cook.Do("stir "));
    it.calls.DeferCall(&it.cook, it.Get<DateProvider>().Now(), it.cook.Do("at noon "));
    // Puts the game's clock back by 1 h, so the call with a date is due an hour later, while the
    // delay and the period go on as before.
    it.Bus().Fire(ForceUpdateServerTimeSignal{.ServerTime = it.Get<DateProvider>().Now() - 1h});
    EXPECT_EQ(it.After(5s), "five ");
    EXPECT_EQ(it.After(5s), "stir ");
    // Exactly 1 h has passed in all. A time that is just reached counts as due, and the repetition
    // falls into the same tick.
    EXPECT_EQ(it.After(1h - 10s), "at noon stir ");
}

TEST(DeferCallService, CallsMayCancelAndFail)
{
    engine::testing::CaughtLog log(LogLevel::Error);
    Kitchen it;
    int first = 0, self = 0;
    first = it.calls.RepeatedDeferCall(&it.cook, 1s, it.cook.Do("first "));
    // Captures by reference because `self` gets its id only after the lambda has been made.
    self = it.calls.RepeatedDeferCall(&it.cook, 1s, [&] {
        it.cook.Do("second ")();
        it.calls.CancelCall(self);
        // This call is newer and runs first, so `first` is cancelled in the very tick in which it
        // was due.
        it.calls.CancelCall(first);
        it.calls.DeferCall(&it.cook, Ticks(0), it.cook.Do("third "));
    });
    EXPECT_EQ(it.After(1s), "second ");
    // A call added during a tick waits for the next one, even with a delay of 0.
    EXPECT_EQ(it.After(1s), "third ");

    it.calls.DeferCall(&it.cook, 1s, it.cook.Do("good "));
    // Being newer, it throws before the good call has its turn. The error must end up in the log
    // and not stop the tick.
    it.calls.DeferCall(&it.cook, 1s, [] { throw std::runtime_error("burnt"); });
    EXPECT_EQ(it.After(1s), "good ");
    EXPECT_EQ(log.Take(), "burnt\n");

    it.calls.DeferCall(&it.cook, 1s, it.cook.Do("nobody is there "));
    // The cook goes with the scene, so running this call later would write to an object that is
    // gone.
    it.scene.Close();
    it.Run(1s);
    it.Run(1s);
}

} // namespace
} // namespace game
