#pragma once

#include <string>

namespace game {

// For reports: the player has opened a notification.
struct AnalyticsOpenFromNotificationSignal {
    std::string Identifier;
};

} // namespace game
