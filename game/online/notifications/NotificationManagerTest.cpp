/*
 * Runs NotificationManager against a test player with a set clock and compares the plan that the
 * device layer writes to a text file. LeaveWith plays one return and departure with a given
 * energy, and Planned reads back the times and identifiers. The first test follows the full
 * schedule and the report of an opened notification; the second checks what is left out.
 */
#include "online/notifications/NotificationManager.h"

#include "app/BuildData.h"
#include "app/time/DateProvider.h"
#include "economy/CommonModel.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/container/SignalBus.h"
#include "engine/data/Json.h"
#include "engine/device/Notifications.h"
#include "engine/storage/Files.h"
#include "liveops/LiveopsManager.h"
#include "meta/map/episodes/EpisodeData.h"
#include "online/notifications/NotificationSignals.h"
#include "testing/TestLiveops.h"

#include <gtest/gtest.h>
#include <sstream>

namespace game {
namespace {

// On the first of June, at ten o'clock where the player is.
struct NotificationManagerTest : ::testing::Test, TestLiveops {
    NotificationManagerTest()
    {
        // A fixed offset, so 08:00 UTC is 10:00 local time and the summer time correction adds
        // nothing here.
        player.clock.SetTimeZone(std::chrono::hours(2));
        player.clock.SetNow(*ParseDate("2026-06-01T08:00:00"));
        player.Get<BuildData>().MaxLevelInBuild = 12;
        Container& above = scene->AddChild("notifications");
        // The signal is declared before the fixture subscribes to it and before the manager that
        // fires it is added.
        above.Signals().Declare<AnalyticsOpenFromNotificationSignal>();
        above.Signals().Subscribe(this, &NotificationManagerTest::OnOpened);
        above.Add<NotificationManager>();
        above.Open();
    }
    void OnOpened(const AnalyticsOpenFromNotificationSignal& signal) { opened += signal.Identifier + " "; }

    // Planned notifications with times.
    std::string Planned()
    {
        std::string planned;
        std::istringstream file(*ReadFile(player.folders.Data / "notifications.txt"));
        for (std::string line; std::getline(file, line);)
            planned += line.substr(0, line.find(']') + 1) + "\n";
        return planned;
    }
    std::string LeaveWith(int energy)
    {
        // Coming back first cancels the plan of the call before, so each result holds one
        // departure.
        player.lifecycle.SetFocused(true);
        player.Get<PlayerInventoryModel>().Energy.Set(energy, player.Get<DateProvider>().Now() +
                                                                  std::chrono::minutes(4));
        player.lifecycle.SetFocused(false);
        return Planned();
    }

    std::string opened;
};

TEST_F(NotificationManagerTest, CallsThePlayerBack)
{
    const EpisodeTile tile{
        .Id = "birthday_cake",
        .CustomData = {
            R"({"minutes": 90, "steps": [{"count": 1, "rewards": [{"reward_type": "coin", "amount": 5}]}]})"}};
    ASSERT_TRUE(Manager().Find("birthday_cake")->OnTileUnlocked(tile, 0));
    const std::string planned = LeaveWith(9);
    // The order is that of scheduling, not of time: energy, live events, reminders. One missing
    // unit takes 4 minutes, and the 91 missing up to 100 take 364, which leads to 16:04.
    EXPECT_TRUE(planned.starts_with("2026-06-01T10:04 [Energy Restored]\n"
                                    "2026-06-01T16:04 [Energy Full]\n"
                                    "2026-06-01T10:30 [Birthday Cake]\n"
                                    "2026-06-01T18:00 [reminder_1]\n"
                                    "2026-06-02T12:00 [reminder_2]\n"
                                    "2026-06-02T18:00 [reminder_3]\n"))
        << planned;
    // Where the table ends and the steps of two weeks begin: day 16 is 17 June, day 30 is 1 July,
    // day 44 is 15 July.
    EXPECT_NE(planned.find("2026-06-17T18:00 [reminder_10]\n"
                           "2026-07-01T18:00 [reminder_11]\n"
                           "2026-07-15T18:00 [reminder_12]\n"),
              std::string::npos)
        << planned;
    // Day 296 after 1 June.
    EXPECT_TRUE(planned.ends_with("2027-03-24T18:00 [reminder_30]\n")) << planned;

    // Acts as if the player had tapped the second reminder. The first return reports it and
    // empties the plan; the second return must add nothing to `opened`.
    player.Get<NotificationList>().OpenedBy = "reminder_2";
    player.lifecycle.SetFocused(true);
    EXPECT_EQ(Planned(), "");
    player.lifecycle.SetFocused(false);
    player.lifecycle.SetFocused(true);
    EXPECT_EQ(opened, "reminder_2 ");
}

TEST_F(NotificationManagerTest, SaysOnlyWhatIsNews)
{
    // 10 is just enough for a level, and 100 is full, so the next check finds neither energy
    // notice.
    EXPECT_EQ(LeaveWith(10).find("Restored"), std::string::npos);
    EXPECT_EQ(LeaveWith(100).find("Energy"), std::string::npos);
    // One past the MaxLevelInBuild of 12.
    player.Get<CommonModel>().SetCurrentLevelIndex(13);
    EXPECT_EQ(LeaveWith(0).find("Restored"), std::string::npos);

    // He has just played.
    player.clock.SetNow(*ParseDate("2026-06-01T10:00:00"));
    // 10:00 UTC is exactly noon for the player, the first moment at which this evening's reminder
    // is skipped.
    EXPECT_TRUE(LeaveWith(100).starts_with("2026-06-02T12:00 [reminder_2]"));
}

} // namespace
} // namespace game
