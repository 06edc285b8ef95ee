#include "engine/Container.h"
#include "engine/Frame.h"
#include "engine/device/Clock.h"
#include "engine/device/Lifecycle.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Clock, TheVirtualOneGoesOnWithTheFrames)
{
    Container container;
    VirtualClock& clock = container.Add<VirtualClock, Clock>();
    container.Open();
    const Date start = clock.Now();
    const std::chrono::milliseconds boot = clock.SinceBoot();

    for (int i = 0; i < 20; ++i)
        Frame::Run(50ms);

    EXPECT_EQ(clock.Now(), start + 1s);
    EXPECT_EQ(clock.SinceBoot(), boot + 1s);
    clock.SetNow(start);
    EXPECT_EQ(clock.SinceBoot(), boot + 1s);
    clock.SetTimeZone(90min);
    EXPECT_EQ(clock.ToLocal(start).time_since_epoch(), start.time_since_epoch() + 90min);
}

TEST(Lifecycle, OneListenerCanRefuseToQuit)
{
    struct Listener : LifecycleListener {
        std::string& notes;
        bool mayQuit = true;

        Listener(Lifecycle& lifecycle, std::string& notebook) : notes(notebook) { lifecycle.Add(*this); }
        void OnFocusChanged(bool isFocused) override { notes += isFocused ? "focus;" : "away;"; }
        bool MayQuit() override
        {
            notes += "ask;";
            return mayQuit;
        }
        void OnQuitting() override { notes += "quit;"; }
    };
    Lifecycle lifecycle;
    std::string notes;
    Listener first(lifecycle, notes);
    {
        Listener second(lifecycle, notes);
        second.mayQuit = false;
        EXPECT_FALSE(lifecycle.TryQuit());
        lifecycle.SetFocused(false);
        lifecycle.SetFocused(false);
    }
    EXPECT_EQ(std::exchange(notes, ""), "ask;ask;away;away;");

    lifecycle.SetFocused(true);
    EXPECT_TRUE(lifecycle.TryQuit());
    EXPECT_TRUE(lifecycle.TryQuit());
    EXPECT_EQ(notes, "focus;ask;quit;");
}

} // namespace
} // namespace engine
