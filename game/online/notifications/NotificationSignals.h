#pragma once

#include <string>

namespace game {

// For reports: a notification has led the player back.
struct AnalyticsOpenFromNotificationSignal {
    std::string Identifier;
};

} // namespace game
