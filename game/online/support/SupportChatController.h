#pragma once

#include "engine/container/Hooks.h"
#include "online/support/ISupportChat.h"

namespace game {

class CommonModel;
class LogUpload;
class ServerPlayerModel;
struct BuildData;
struct LoginFinishedSignal;
struct SceneChangedSignal;

// Opens the support chat or the answers to common questions, with facts about the player for the support
// team. Sends the logs when the player starts a conversation.
class SupportChatController : public Initializable {
public:
    void Initialize() override;

    // If the player has unread messages, OpenSupportChat() opens the conversation, whatever `page` says.
    enum class Page { Faqs, Conversation };
    void OpenSupportChat(Page page = Page::Faqs);

    // For badges. SupportChatUnreadCountReceivedSignal tells when it changes.
    std::int64_t LastUnreadCount() const { return _lastUnreadCount; }

private:
    void LoginToSupportChat();
    void OnLoginFinished(const LoginFinishedSignal& signal);
    void OnSceneChanged(const SceneChangedSignal& signal);
    void OnUnreadCountReceived(std::int64_t count);
    void OnConversationStarted(std::string message);
    ISupportChat::Configuration GetConfiguration() const;

    BuildData& _buildData = inject;
    CommonModel& _commonModel = inject;
    ISupportChat& _chat = inject;
    LogUpload& _logUpload = inject;
    ServerPlayerModel& _player = inject;
    SignalBus& _bus = inject;

    std::int64_t _lastUnreadCount = 0;
};

} // namespace game
