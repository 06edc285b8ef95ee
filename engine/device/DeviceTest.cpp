/*
 * Checks the device classes without a real device or window. The clocks are moved by hand,
 * listeners write what they hear into a shared string, and the notification list writes into a
 * temporary folder whose text is compared. Each test builds its own objects, so no state passes
 * from one test to another.
 */
#include "engine/device/Device.h"
#include "engine/Types.h"
#include "engine/container/Container.h"
#include "engine/device/Clock.h"
#include "engine/device/Lifecycle.h"
#include "engine/device/Notifications.h"
#include "engine/storage/Files.h"
#include "engine/testing/CaughtLog.h"
#include "engine/testing/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Clock, CanBeSetByThePlayerAndByTheProgram)
{
    VirtualClock clock;
    const Date start = clock.Now();
    const std::chrono::milliseconds boot = clock.SinceBoot();
    clock.Advance(1s);
    EXPECT_EQ(clock.Now(), start + 1s);
    EXPECT_EQ(clock.SinceBoot(), boot + 1s);
    // Setting the date moves Now() back by the second that was advanced, but SinceBoot() must keep
    // it.
    clock.SetNow(start);
    EXPECT_EQ(clock.SinceBoot(), boot + 1s);
    clock.SetTimeZone(90min);
    EXPECT_EQ(clock.ToLocal(start).time_since_epoch(), start.time_since_epoch() + 90min);

    // Both times move together.
    SystemClock real;
    const Date realStart = real.Now();
    const std::chrono::milliseconds realBoot = real.SinceBoot();
    real.SetNow(start);
    // The second call replaces the first instead of adding to it: the date must lie within the
    // hour after start + 24h.
    real.SetNow(start + 24h);
    EXPECT_GE(real.Now(), start + 24h);
    EXPECT_LT(real.Now(), start + 25h);
    EXPECT_LT(std::chrono::abs(real.SinceBoot() - realBoot - (real.Now() - realStart)), 1min);
}

TEST(Lifecycle, TellsListenersOnlyOfChanges)
{
    struct Listener : LifecycleListener {
        std::string& notes;

        Listener(Lifecycle& lifecycle, std::string& notebook) : notes(notebook) { lifecycle.Add(*this); }
        void OnFocusChanged(bool isFocused) override { notes += isFocused ? "focus;" : "away;"; }
        void OnQuitting() override { notes += "quit;"; }
    };
    Lifecycle lifecycle;
    std::string notes;
    Listener first(lifecycle, notes);
    {
        // This listener is gone at the closing brace, so the later events are noted only once
        // each.
        Listener second(lifecycle, notes);
        lifecycle.SetFocused(false);
        // The repeated call is no change. The two "away;" expected below come from the two
        // listeners, not from the two calls.
        lifecycle.SetFocused(false);
    }
    EXPECT_EQ(std::exchange(notes, ""), "away;away;");

    lifecycle.SetFocused(true);
    lifecycle.Quit();
    lifecycle.Quit();
    EXPECT_TRUE(lifecycle.IsQuitting());
    EXPECT_EQ(notes, "focus;quit;");
}

TEST(Device, OpensNothingButWebAddresses)
{
    VirtualDevice device;
    testing::CaughtLog log;
    // Covers other schemes, a space in the host, something that looks like an option, an empty
    // text, a missing slash and a line break at the end.
    for (const char* address : {"file:///etc/passwd", "javascript:alert(1)", "https://a b", "--help", "",
                                "http:/a", "https://example.com\n"})
        EXPECT_FALSE(device.OpenWebAddress(address)) << address;
    EXPECT_TRUE(device.OpenWebAddress("https://example.com/?a=b&c='$(d)'"));
    EXPECT_EQ(device.OpenedAddresses.size(), 1u);
}

TEST(Notifications, AreListedUntilTheyAreCancelled)
{
    const testing::TemporaryFolder folder;
    Folders folders = Folders::Below(folder.Path());
    Container container;
    container.AddExisting(folders);
    VirtualClock clock;
    // Registered as a Clock too, because NotificationList asks for a Clock and must get the one
    // that the test sets.
    container.AddExisting<VirtualClock, Clock>(clock);
    NotificationList& notifications = container.Add<NotificationList, Notifications>();
    container.Open();
    clock.SetNow(*ParseDate("2026-12-18T09:52:22Z"));
    clock.SetTimeZone(60min);

    notifications.Schedule({.Title = "Full", .Body = "Cook!", .Identifier = "Energy Full"}, 20min);
    notifications.Schedule({.Title = "Hello", .Body = "Chef", .Identifier = "reminder_1"}, 24h);
    // 09:52:22 plus 20 minutes is 10:12:22, which is 11:12 in a zone one hour ahead. The seconds
    // are cut off, not rounded.
    EXPECT_EQ(*ReadFile(folders.Data / "notifications.txt"),
              "2026-12-18T11:12 [Energy Full] Full: Cook!\n2026-12-19T10:52 [reminder_1] Hello: Chef\n");
    notifications.CancelAll();
    EXPECT_EQ(*ReadFile(folders.Data / "notifications.txt"), "");
}

} // namespace
} // namespace engine
