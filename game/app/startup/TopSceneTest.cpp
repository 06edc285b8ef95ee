/*
 * Checks that a service created in the parent of the map's container works with the popups,
 * attentions and input lock of the scene that is on top. SetUp brings the game to the map and
 * waits until input is free. One test uses the service and the map's own PopupManager side by
 * side, the other uses the service while the scenes change.
 */
#include "app/startup/TopScene.h"

#include "app/startup/CommonSceneController.h"
#include "app/startup/SceneManager.h"
#include "engine/scene/Object.h"
#include "engine/testing/CaughtLog.h"
#include "engine/ui/EventSystem.h"
#include "meta/screens/MetaScreen.h"
#include "testing/Finger.h"
#include "ui/attention/AttentionManager.h"
#include "ui/popups/InfoPopup.h"
#include "ui/popups/PopupManager.h"

#include <gtest/gtest.h>

namespace game {
namespace {

// Keeps the player from touching anything, and can only be made where the map's screen is.
class TokenFlight : public IAttention {
public:
    Task<> Run() override { co_await Arrived; }
    AttentionProperties GetProperties() const override
    {
        return {.Name = "flight", .ShouldLockInputWhileActive = true};
    }

    // Nothing reads it, but injecting it ties the class to a container that can supply a
    // MetaScreen.
    MetaScreen& screen = inject;
    Completion Arrived;
};

// A service of the common scene, which knows none of the scenes above.
struct LiveEvent {
    AttentionManager& attentions = inject;
    PopupManager& popups = inject;
};

struct TopSceneTest : ::testing::Test {
    const engine::testing::CaughtLog log;
    TestGame game;

    void SetUp() override
    {
        game.BeginAtLevel(2);
        ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
        game.RunFrames(20);
        while (!game.Get<EventSystem>().IsEnabled()) // the headquarters lands
            game.RunFrames(1);
    }
    // Goes to the parent container on purpose: what is created there outlives the map, so the
    // reference stays good while the scenes change.
    LiveEvent& AddLiveEvent() { return game.Scene().Parent()->Create<LiveEvent>(); }
    // Looks up the manager of the present scene on each call, so it also works after a scene
    // change.
    std::vector<Popup*> OpenPopups() { return game.Scene().Get<PopupManager>().object().AllBelow<Popup>(); }
};

TEST_F(TopSceneTest, HasOneQueueOneStackOfPopupsAndOneLock)
{
    LiveEvent& event = AddLiveEvent();
    auto& flight = event.attentions.RequestAttention<TokenFlight>();
    event.attentions.AddAndStart(flight);
    EXPECT_FALSE(game.Get<EventSystem>().IsEnabled());

    event.popups.Show("info", InfoPopupData{.Title = "info_oops"});
    game.Scene().Get<PopupManager>().Show("info", InfoPopupData{.Title = "info_oops"});
    game.RunFrames(5);
    ASSERT_EQ(OpenPopups().size(), 2u);
    // The popups have just appeared and take no answer yet.
    Finger(game).GoBack();
    game.RunFrames(30);
    // Still 2, so the early step back was dropped and not kept for later. From here each step
    // closes one popup: 2, 1, 0.
    EXPECT_EQ(OpenPopups().size(), 2u);
    for (const std::size_t left : {1u, 0u}) {
        Finger(game).GoBack();
        game.RunFrames(30);
        EXPECT_EQ(OpenPopups().size(), left);
    }
    EXPECT_FALSE(game.Get<EventSystem>().IsEnabled()) << "the flight still wants it so";
    flight.Arrived.Complete();
    // No frame runs in between: completing the flight has to free the input at once.
    EXPECT_TRUE(game.Get<EventSystem>().IsEnabled());
}

TEST_F(TopSceneTest, ShowsInTheNextSceneWhatComesBetweenTwo)
{
    LiveEvent& event = AddLiveEvent();
    event.attentions.AddAndStart<TokenFlight>();
    ASSERT_TRUE(game.Scenes().TryLoadScene(SceneType::Game));
    // Stops in the gap where the map is gone and the level isn't there yet.
    while (dynamic_cast<CommonSceneController*>(game.Scenes().CurrentTopSceneController()) == nullptr)
        game.RunFrames(1);
    // Nobody completed the flight, so its lock has to go with the map's scene.
    EXPECT_TRUE(game.Get<EventSystem>().IsEnabled());
    event.popups.Show("info", InfoPopupData{.Title = "info_oops"});
    ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
    game.RunFrames(20);
    ASSERT_EQ(OpenPopups().size(), 1u);
    // The popup was asked for in the gap, yet it must belong to the new scene's container.
    EXPECT_EQ(&OpenPopups().front()->object().container(), &game.Scene());
}

} // namespace
} // namespace game
