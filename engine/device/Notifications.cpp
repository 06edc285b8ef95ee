#include "engine/device/Notifications.h"

#include <fmt/format.h>
#include <fstream>

namespace engine {

void NotificationList::Schedule(const Notification& notification, Ticks delay)
{
    // The local time as a Date, for FormatDate(). Its zone is cut off.
    const Date due(_clock.ToLocal(_clock.Now() + delay).time_since_epoch());
    std::string time = FormatDate(due);
    time.resize(std::string_view("2026-12-18T09:52").size());
    std::ofstream(File(), std::ios::app) << fmt::format("{} [{}] {}: {}\n", time, notification.Identifier,
                                                        notification.Title, notification.Body);
}

void NotificationList::CancelAll()
{
    std::ofstream(File(), std::ios::trunc);
}

} // namespace engine
