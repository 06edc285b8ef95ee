/*
 * Plans local notifications when the app loses focus and cancels them when it gets focus back or
 * starts. Energy and live event notices are given as delays from now, reminders as local times of
 * day; both end in the SetNotification overload that takes a delay and drops what is due. Because
 * each departure follows a cancellation, a new plan replaces the old one instead of adding to it.
 * On arrival the notification that the player opened, if there was one, is reported on the signal
 * bus.
 */
#include "online/notifications/NotificationManager.h"

#include "app/BuildData.h"
#include "app/Signals.h"
#include "economy/CommonModel.h"
#include "economy/FeatureManager.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/assets/ContentCheck.h"
#include "engine/container/SignalBus.h"
#include "engine/device/Clock.h"
#include "engine/device/Notifications.h"
#include "engine/text/Localization.h"
#include "liveops/LiveopsManager.h"
#include "online/notifications/NotificationSignals.h"

#include <fmt/format.h>
#include <optional>

namespace game {

namespace {

using std::chrono::days;

constexpr std::string_view NotificationManagerTag = "NotificationManager";

constexpr auto Noon = 12h, Evening = 18h;

// When the player is reminded, by the days that he is away. Later it is every other week, up to a total of 30
// times.
struct ReminderTime {
    int Day;
    std::chrono::hours Hour;
};
constexpr ReminderTime firstReminders[] = {
    {0,  Evening},
    {1,  Noon   },
    {1,  Evening},
    {2,  Noon   },
    {2,  Evening},
    {3,  Evening},
    {4,  Evening},
    {6,  Evening},
    {9,  Evening},
    {16, Evening},
};
constexpr int reminderCount = 30;

// Subjects of reminders. The last one isn't for players who have finished all levels.
constexpr std::string_view City = "hiding_tiles", NextLevel = "cook_up";
// Each subject needs a title and a body text. CheckReminders builds the same keys as MakeReminder,
// so a change to the key format must be made in both.
constexpr std::string_view allSubjects[] = {"chef_needs_you", City, "time_to_spice", "feast", NextLevel};

ReminderTime GetReminderTime(int index)
{
    // Negative while the index is inside the table: index 9 gives -1 and uses the entry for day
    // 16. Index 10 gives 0 and day 30, index 11 gives day 44, and the last index, 29, gives 30 +
    // 14 * 19 = day 296.
    const int later = index - static_cast<int>(std::size(firstReminders));
    return later < 0 ? firstReminders[index] : ReminderTime{30 + 14 * later, Evening};
}

void CheckReminders(ContentCheck& check)
{
    for (const std::string_view subject : allSubjects)
        for (const std::string_view part : {"title", "body"})
            check.Expect<Term>(fmt::format("reminder_notification_{}_{}", part, subject));
}

REGISTER_CHECK(CheckReminders);

} // namespace

void NotificationManager::Initialize()
{
    _bus.Subscribe(this, &NotificationManager::OnApplicationFocusChanged);
    // A start counts as an arrival too: a notification that launched the app is reported, and what
    // an earlier session planned is cancelled.
    OnPlayerCame();
}

bool NotificationManager::IsAuthorized() const
{
    return _notifications.IsAllowed();
}

Task<> NotificationManager::RequestAuthorization()
{
    co_await _notifications.AskPermission();
    // Asks the device again after the prompt, so the log shows the resulting permission.
    Log::D(NotificationManagerTag, "\n RequestAuthorization:\n status: {}",
           IsAuthorized() ? "Allowed" : "Denied");
}

void NotificationManager::OnApplicationFocusChanged(const ApplicationFocusChangedSignal& signal)
{
    if (signal.IsFocused) {
        OnPlayerCame();
        return;
    }
    ScheduleEnergyNotifications();
    ScheduleLiveopsNotifications();
    ScheduleReminderNotifications();
}

void NotificationManager::OnPlayerCame()
{
    // Takes the identifier instead of just reading it, so that one opened notification isn't
    // reported again at the next return.
    if (std::optional<std::string> identifier = _notifications.TakeOpenedBy())
        _bus.Fire(AnalyticsOpenFromNotificationSignal{std::move(*identifier)});
    _notifications.CancelAll();
}

void NotificationManager::ScheduleEnergyNotifications()
{
    constexpr int needed = PlayerInventoryModel::EnergySpendAmountPerLevel;
    const int energy = _inventory.Energy.EnergyCount();
    const int level = _commonModel.CurrentLevelIndex();
    const auto timeUntil = [&](int amount) {
        // Counts a whole recharge for each missing unit. With 9 energy, 10 needed, a cap of 100
        // and 4 minutes per unit, the two notices come after 4 and 364 minutes.
        return (amount - energy) * _featureManager.EnergyRechargeDuration;
    };
    // Players who have finished all levels don't need energy.
    if (level <= _buildData.MaxLevelInBuild && energy < needed)
        SetNotification({.Title = _localization.Format("notification_energy_restored_title", needed),
                         .Body = _localization.Format("notification_energy_restored_body", level),
                         .Identifier = "Energy Restored"},
                        timeUntil(needed));
    if (!_inventory.Energy.IsFull())
        SetNotification({.Title = _localization.Find("notification_energy_full_title"),
                         .Body = _localization.Find("notification_energy_full_body"),
                         .Identifier = "Energy Full"},
                        timeUntil(_inventory.Energy.EnergyCap()));
}

void NotificationManager::ScheduleLiveopsNotifications()
{
    // These delays count from now. A reminder less than a second away is dropped by
    // SetNotification.
    for (const BaseLiveopsController::Reminder& reminder : _liveopsManager.ProvideNotifications())
        SetNotification(reminder.notification, reminder.Delay);
}

void NotificationManager::ScheduleReminderNotifications()
{
    const LocalDate now = _clock.ToLocal(_clock.Now());
    // Local midnight, to which the days and hours of the reminders are added.
    const LocalDate today = std::chrono::floor<days>(now);
    const std::vector<std::string_view> subjects = FindReminderSubjects();
    const int count = static_cast<int>(subjects.size());
    // Stands for the reminder before the first one, so the first subject is random as well. From
    // there each step moves 1 to count - 1 places: with 5 subjects, 3 can lead to 4, 0, 1 or 2,
    // but not to 3. This needs at least two subjects; FindReminderSubjects leaves four or five.
    int subject = SideRandom::Range(0, count);
    for (int i = 0; i < reminderCount; ++i) {
        const auto [day, hour] = GetReminderTime(i);
        // A player who was here this afternoon isn't reminded this evening.
        if (day == 0 && now >= today + Noon)
            continue;
        // Any subject but that of the reminder before.
        subject = (subject + SideRandom::Range(1, count)) % count;
        Notification reminder = MakeReminder(subjects[static_cast<std::size_t>(subject)]);
        // Numbered by place in the schedule, not by how many were planned. If the first one is
        // skipped, the plan begins with reminder_2.
        reminder.Identifier = fmt::format("reminder_{}", i + 1);
        SetNotification(reminder, today + days(day) + hour);
    }
}

std::vector<std::string_view> NotificationManager::FindReminderSubjects() const
{
    std::vector<std::string_view> subjects(std::begin(allSubjects), std::end(allSubjects));
    // Levels up to and including MaxLevelInBuild can be played, so the subject goes only when the
    // index is past it.
    if (_commonModel.CurrentLevelIndex() > _buildData.MaxLevelInBuild)
        std::erase(subjects, NextLevel);
    return subjects;
}

Notification NotificationManager::MakeReminder(std::string_view subject) const
{
    const std::string title = fmt::format("reminder_notification_title_{}", subject);
    const std::string body = fmt::format("reminder_notification_body_{}", subject);
    const std::string city = _localization.Find("episode_name_" + _commonModel.CurrentEpisode());
    // The body about the city gets the name of the current episode, the others get the level
    // number. The texts' placeholders have to match that.
    return {.Title = _localization.Find(title),
            .Body = subject == City ? _localization.Format(body, city)
                                    : _localization.Format(body, _commonModel.CurrentLevelIndex())};
}

void NotificationManager::SetNotification(const Notification& notification, Ticks delay)
{
    if (delay >= 1s)
        _notifications.Schedule(notification, delay);
}

void NotificationManager::SetNotification(const Notification& notification, LocalDate time)
{
    const Date now = _clock.Now();
    // The difference of two local times is the real wait only while the offset from UTC stays the
    // same. If clocks go back an hour before an 18:00 reminder, this delay would end at 17:00
    // local time, and the next step adds the missing hour.
    Ticks delay = time - _clock.ToLocal(now);
    // Corrects the delay if summer time begins or ends before `time`.
    delay += time - _clock.ToLocal(now + delay);
    SetNotification(notification, delay);
}

} // namespace game
