#pragma once

#include "engine/container/Listeners.h"

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

namespace game {

using namespace engine;

// Where players ask for help. Listeners are called on the main thread.
class ISupportChat {
public:
    struct Configuration {
        // Id of the player's account. Empty if he has none.
        std::string UserId;
        // Names and values that help to understand the question.
        std::vector<std::pair<std::string, std::string>> CustomIssueFields;
    };

    virtual bool LogIn(std::string_view userId) = 0;
    // The answer comes to UnreadCountReceived.
    virtual void RequestUnreadCount() = 0;
    virtual void ShowConversation(const Configuration& configuration) = 0;
    virtual void ShowFaqs(const Configuration& configuration) = 0;

    // Messages that the player hasn't read.
    Listeners<std::int64_t> UnreadCountReceived;
    // Called when the player starts a conversation, with his first message.
    Listeners<std::string> ConversationStarted;

protected:
    ~ISupportChat() = default;
};

} // namespace game
