/*
 * Connects the support chat to the rest of the game through listeners and bus signals. A
 * successful login signs the player in to the chat, and entering the meta scene asks for the
 * number of unread messages. The answer arrives later in OnUnreadCountReceived, which stores it
 * for OpenSupportChat and passes it on to the badges.
 */
#include "online/support/SupportChatController.h"

#include "app/BuildData.h"
#include "app/Signals.h"
#include "economy/CommonModel.h"
#include "engine/Log.h"
#include "engine/container/SignalBus.h"
#include "online/LogUpload.h"
#include "online/OnlineSignals.h"
#include "online/ServerPlayerModel.h"

namespace game {

namespace {

constexpr std::string_view SupportChatControllerTag = "SupportChatController";

} // namespace

void SupportChatController::Initialize()
{
    _chat.UnreadCountReceived.Add(this, &SupportChatController::OnUnreadCountReceived);
    _chat.ConversationStarted.Add(this, &SupportChatController::OnConversationStarted);
    _bus.Subscribe(this, &SupportChatController::OnSceneChanged);
    _bus.Subscribe(this, &SupportChatController::OnLoginFinished);
    Log::I(SupportChatControllerTag, "init completed.");
    // The login may have finished before the subscription above, and then its signal won't reach
    // this object.
    if (_player.IsLoggedIn())
        LoginToSupportChat();
}

void SupportChatController::LoginToSupportChat()
{
    Log::I(SupportChatControllerTag, "login result: {}", _chat.LogIn(_player.AccountId()));
}

void SupportChatController::OnLoginFinished(const LoginFinishedSignal& signal)
{
    if (signal.Success)
        LoginToSupportChat();
}

void SupportChatController::OnSceneChanged(const SceneChangedSignal& signal)
{
    // The count is requested here, without waiting. Until an answer comes, the previous count
    // stays in use.
    if (signal.Next == SceneType::Meta)
        _chat.RequestUnreadCount();
}

void SupportChatController::OpenSupportChat(Page page)
{
    const ISupportChat::Configuration configuration = GetConfiguration();
    // With 2 unread messages, even a request for Page::Faqs opens the conversation.
    if (page == Page::Conversation || _lastUnreadCount > 0)
        _chat.ShowConversation(configuration);
    else
        _chat.ShowFaqs(configuration);
    // Must come after the choice above, which reads the count. Going through the handler also
    // fires the signal, so badges clear without an answer from the chat.
    OnUnreadCountReceived(0);
}

void SupportChatController::OnUnreadCountReceived(std::int64_t count)
{
    _lastUnreadCount = count;
    _bus.Fire(SupportChatUnreadCountReceivedSignal{count});
}

void SupportChatController::OnConversationStarted(std::string message)
{
    Log::I(SupportChatControllerTag, "Conversation started with: {}", message);
    // Started without waiting for it, so the chat's listener call isn't held up by the upload.
    Launch(_logUpload.SendLogs());
}

ISupportChat::Configuration SupportChatController::GetConfiguration() const
{
    // The account id goes in twice: as the chat's user, and as a field, since HelpPage passes on
    // only the fields.
    return {
        .UserId = _player.AccountId(),
        .CustomIssueFields = {{"level", std::to_string(_commonModel.CurrentLevelIndex())},
                              {"episode", _commonModel.CurrentEpisode()},
                              {"analytics_id", _commonModel.AnalyticsUserPseudoId()},
                              {"backend_id", _player.AccountId()},
                              {"tester", _buildData.IsDevBuild ? "true" : "false"}}
    };
}

} // namespace game
