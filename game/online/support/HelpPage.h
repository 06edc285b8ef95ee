#pragma once

#include "engine/container/Inject.h"
#include "online/support/ISupportChat.h"

namespace game {

class PopupManager;

// Stands in for a support service: shows answers to common questions, and packs the logs into a file that the
// player can send. There is no chat.
class HelpPage : public ISupportChat {
public:
    bool LogIn(std::string_view) override { return true; }
    void RequestUnreadCount() override { UnreadCountReceived.Tell(0); }
    void ShowConversation(const Configuration& configuration) override { ShowFaqs(configuration); }
    void ShowFaqs(const Configuration& configuration) override;

private:
    PopupManager& _popupManager = inject;
};

} // namespace game
