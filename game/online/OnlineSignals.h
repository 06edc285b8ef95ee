#pragma once

#include <cstdint>
#include <string>

namespace game {

// Of the process.

// Others ask InternetConnectivity, which gives the old answer until all have heard this.
struct InternetConnectivityStatusChangedSignal {
    bool IsOnline = false;
};

// Of the common scene.

// A login that a request was waiting for.
struct LoginFinishedSignal {
    bool Success = false;
};

// 0 when the player has seen them.
struct SupportChatUnreadCountReceivedSignal {
    std::int64_t UnreadCount = 0;
};

// For reports: the player has asked for help.
struct AnalyticsSupportSignal {};

// For reports.
struct AnalyticsRefreshProgressSignal {
    // The server's code, or the first of its commands.
    std::string Reason;
};
struct AnalyticsAdminCommandSignal {
    std::string AdminCommand;
    int Value = 0;
};

} // namespace game
