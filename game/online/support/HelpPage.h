#pragma once

#include "engine/container/Inject.h"
#include "online/support/ISupportChat.h"

namespace game {

class PopupManager;

// In place of a support service: answers to common questions, and a file with the logs for those who can
// help. Nobody writes back.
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
