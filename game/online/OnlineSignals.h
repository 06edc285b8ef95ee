#pragma once

#include <cstdint>
#include <string>

namespace game {

// Declared by the process container.

// The connection was found or lost. InternetConnectivity::IsOnline() still gives the old answer while this
// signal is delivered.
struct InternetConnectivityStatusChangedSignal {
    bool IsOnline = false;
};

// The player has come back to the game, and the device is online.
struct InternetConnectivityRestoredOnApplicationFocusSignal {};

// Declared by the common scene's container.

// A login has ended.
struct LoginFinishedSignal {
    bool Success = false;
};

struct SupportChatUnreadCountReceivedSignal {
    std::int64_t UnreadCount = 0;
};

// For reports: the player has asked for help.
struct AnalyticsSupportSignal {};

// For reports.
struct AnalyticsRefreshProgressSignal {
    // Why the scenes are loaded anew: the server's status code, or the name of its first command.
    std::string Reason;
};
struct AnalyticsAdminCommandSignal {
    std::string AdminCommand;
    int Value = 0;
};

} // namespace game
