#pragma once

#include "engine/Listeners.h"

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

namespace game {

using namespace engine;

// Where players ask for help. What it tells comes on the main thread.
class ISupportChat {
public:
    struct Configuration {
        // Empty where nobody knows the player.
        std::string UserId;
        // What helps to understand the question: names and values.
        std::vector<std::pair<std::string, std::string>> CustomIssueFields;
    };

    virtual bool LogIn(std::string_view userId) = 0;
    // The answer comes to UnreadCountReceived.
    virtual void RequestUnreadCount() = 0;
    virtual void ShowConversation(const Configuration& configuration) = 0;
    virtual void ShowFaqs(const Configuration& configuration) = 0;

    // Messages that the player hasn't read.
    Listeners<std::int64_t> UnreadCountReceived;
    // With the player's first message.
    Listeners<std::string> ConversationStarted;

protected:
    ~ISupportChat() = default;
};

} // namespace game
