/*
 * Checks that a tick turns the hand by one step, that a return from the background puts it back to
 * twelve, and that ticks after ResetRotation() have no effect.
 */
#include "ui/widgets/ClockWidget.h"

#include "app/Signals.h"
#include "engine/container/SignalBus.h"
#include "engine/testing/Touchscreen.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using engine::testing::Touchscreen;

TEST(ClockWidget, TicksUntilItIsReset)
{
    Touchscreen it;
    SignalBus& bus = it.container.Signals();
    bus.Declare<TimeTickedSignal, ApplicationFocusChangedSignal>();
    auto& clock =
        it.Make(R"({"ClockWidget": {"hand": "hand"}, "children": {"hand": {}}})").Get<ClockWidget>();
    const Transform& hand = *clock.transform().Find("hand");
    it.container.Open();
    // Leaves time for Start(), which subscribes to the ticks.
    Touchscreen::Wait(16ms);

    bus.Fire(TimeTickedSignal{});
    // Longer than the 0.25s that a turn takes by default.
    Touchscreen::Wait(0.3s);
    EXPECT_FLOAT_EQ(hand.Rotation(), -90);

    // The time in the background isn't played.
    bus.Fire(TimeTickedSignal{});
    Touchscreen::Wait(0.1s);
    bus.Fire(ApplicationFocusChangedSignal{.IsFocused = false});
    // Losing the focus doesn't reset the hand; gaining it does.
    EXPECT_NE(hand.Rotation(), 0);
    bus.Fire(ApplicationFocusChangedSignal{.IsFocused = true});
    Touchscreen::Wait(0.3s);
    // The interrupted turn would have ended within this wait, so 0 shows that it was stopped.
    EXPECT_EQ(hand.Rotation(), 0);

    bus.Fire(TimeTickedSignal{});
    Touchscreen::Wait(0.1s);
    clock.ResetRotation();
    bus.Fire(TimeTickedSignal{});
    // The way back takes 0.25s too. The tick fired meanwhile finds no subscriber.
    Touchscreen::Wait(0.3s);
    EXPECT_NEAR(hand.Rotation(), 0, 0.001f);
}

} // namespace
} // namespace game
