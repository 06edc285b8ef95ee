/*
 * Puts a recording chat in place of the real one and checks which calls the controller makes. The
 * calls are collected in one string, so a single comparison covers both their number and their
 * order.
 */
#include "online/support/SupportChatController.h"

#include "app/Signals.h"
#include "engine/container/SignalBus.h"
#include "online/LogUpload.h"
#include "online/OnlineSignals.h"
#include "online/ServerPlayerModel.h"
#include "testing/TestPlayer.h"

#include <gtest/gtest.h>

namespace game {
namespace {

// Remembers what was asked of it.
class TestChat : public ISupportChat {
public:
    bool LogIn(std::string_view) override { return true; }
    void RequestUnreadCount() override { Asked += "count "; }
    void ShowConversation(const Configuration&) override { Asked += "conversation "; }
    void ShowFaqs(const Configuration& configuration) override
    {
        Asked += "faqs ";
        // The first field is the level, which is 1 for a new player.
        EXPECT_EQ(configuration.CustomIssueFields.front().second, "1");
    }

    std::string Asked;
};

TEST(SupportChatController, LeadsToAnswersOrToWhoeverHasWritten)
{
    TestPlayer player;
    player.Bus().Declare<LoginFinishedSignal, SupportChatUnreadCountReceivedSignal>();
    Container& scene = player.AddScene();
    // Registered under the interface, which is the type that the controller has injected.
    auto& chat = scene.Add<TestChat, ISupportChat>();
    auto& support = scene.Add<SupportChatController>();
    scene.Add<LogUpload>();
    scene.Add<ServerPlayerModel>();
    scene.Open();

    // Only the meta scene may ask for the count, so "count" appears once in the result although
    // two scenes are entered.
    for (const SceneType scene : {SceneType::Game, SceneType::Meta})
        player.Bus().Fire(SceneChangedSignal{.Next = scene});
    chat.UnreadCountReceived.Tell(2);
    EXPECT_EQ(support.LastUnreadCount(), 2);
    // Asks for the answers, but the 2 unread messages lead to the conversation and are then reset
    // to 0. The same call after that shows the answers.
    support.OpenSupportChat();
    EXPECT_EQ(support.LastUnreadCount(), 0);
    support.OpenSupportChat();
    support.OpenSupportChat(SupportChatController::Page::Conversation);
    EXPECT_EQ(chat.Asked, "count conversation faqs conversation ");
}

} // namespace
} // namespace game
