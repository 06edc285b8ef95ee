#include "board/data/LevelStatusData.h"
#include "board/level/Level.h"
#include "board/level/LevelGoalManager.h"
#include "economy/CommonModel.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/Object.h"
#include "engine/SignalBus.h"
#include "engine/ui/Button.h"
#include "level_scene/GameSceneController.h"
#include "level_scene/LevelSceneSignals.h"
#include "testing/TestGame.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupManager.h"

#include <gtest/gtest.h>

namespace game {
namespace {

// A newcomer, who begins in the first level.
struct GameSceneTest : ::testing::Test {
    TestGame game;

    void SetUp() override
    {
        ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
        RunUntilPlaying();
    }

    template <class T> T& Get() { return game.Scene().Get<T>(); }
    template <class T> T& InLevel() { return *Get<GameSceneController>().FindInLevel<T>(); }
    LevelStatusData& Status() { return InLevel<LevelStatusData>(); }

    void RunUntilPlaying()
    {
        RunUntil([&] {
            const auto* const status = Get<GameSceneController>().FindInLevel<LevelStatusData>();
            return status != nullptr && status->State() == LevelState::Playing;
        });
    }
    template <class Condition> void RunUntil(Condition condition)
    {
        for (int i = 0; i < 1200 && !condition(); ++i)
            game.RunFrames(1);
        ASSERT_TRUE(condition());
    }

    Popup* OpenPopup(std::string_view id)
    {
        for (Popup* const popup : Get<PopupManager>().object().AllBelow<Popup>())
            if (popup->Id() == id)
                return popup;
        return nullptr;
    }
    // As soon as it is there.
    void Click(std::string_view popup, std::string_view button)
    {
        const auto find = [&]() -> Button* {
            Popup* const open = OpenPopup(popup);
            const Transform* const found = open != nullptr ? open->transform().Find(button) : nullptr;
            return found != nullptr && found->object().IsActiveInTree() ? found->object().Find<Button>()
                                                                        : nullptr;
        };
        RunUntil([&] { return find() != nullptr; });
        find()->Click();
    }

    void CollectEverything()
    {
        for (const Goal& goal : std::vector(InLevel<LevelGoalManager>().Goals()))
            for (int i = 0; i < goal.Amount; ++i) {
                ItemData item;
                item.GoalId = goal.ItemGoalId;
                InLevel<Level>().CollectGoalItem(item);
            }
    }
    void SpendAllMoves()
    {
        while (Status().MoveCount() > 0)
            InLevel<Level>().OnMoveSuccessful();
        // The board comes to rest anew.
        InLevel<Level>().DeactivateGame();
        InLevel<Level>().ActivateGame();
    }
};

TEST_F(GameSceneTest, AWonLevelPaysAndLeadsOn)
{
    const int energy = Get<PlayerInventoryModel>().Energy.EnergyCount();
    EXPECT_EQ(energy, 90);

    CollectEverything();
    EXPECT_EQ(Status().State(), LevelState::Won);
    Click("level_win_rewards", "content/place/continue");
    ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
    game.RunFrames(30);

    EXPECT_EQ(Get<CommonModel>().CurrentLevelIndex(), 2);
    EXPECT_EQ(Get<PlayerInventoryModel>().Money.GetClaimedAmount(), 1030);
    EXPECT_EQ(Get<PlayerInventoryModel>().XP.GetClaimedAmount(), 2);
}

TEST_F(GameSceneTest, WhoRunsOutOfMovesMayTryAgain)
{
    SpendAllMoves();
    Click("info", "content/continue");
    EXPECT_EQ(Status().State(), LevelState::Lost);
    ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
    EXPECT_EQ(Get<CommonModel>().CurrentLevelIndex(), 1);
    EXPECT_EQ(Get<PlayerInventoryModel>().Energy.EnergyCount(), 80);
    EXPECT_EQ(Status().MoveCount(), Status().InitialMoveCount());
}

TEST_F(GameSceneTest, WhoLeavesSeesWhatHeLoses)
{
    Get<PopupManager>().Show("level_quit");
    Click("level_quit", "content/buttons/keep");
    game.RunFrames(2);
    EXPECT_EQ(OpenPopup("level_quit"), nullptr);
    EXPECT_EQ(Status().State(), LevelState::Playing);

    ItemData item;
    item.GoalId = InLevel<LevelGoalManager>().Goals().front().ItemGoalId;
    InLevel<Level>().CollectGoalItem(item);
    Get<PopupManager>().Show("level_quit");
    Click("level_quit", "content/buttons/quit");
    EXPECT_EQ(Status().State(), LevelState::Playing);
    EXPECT_TRUE(OpenPopup("level_quit")->transform().Find("content/loss")->object().IsActive());
    Click("level_quit", "content/buttons/quit");
    EXPECT_EQ(Status().State(), LevelState::Lost);
    EXPECT_TRUE(game.RunUntilIn(SceneType::Meta));
    EXPECT_EQ(Get<PlayerInventoryModel>().Money.Get(), 0);
}

TEST_F(GameSceneTest, ALevelBeginsAnewInItsPlace)
{
    InLevel<Level>().OnMoveSuccessful();
    const Handle<Object> something = Object::Make(InLevel<Container>(), "something");
    game.Scene().Signals().Fire(RefreshLevelSignal{});
    // Whoever is impatient gets no second one.
    game.Scene().Signals().Fire(RefreshLevelSignal{});
    game.RunFrames(2);
    EXPECT_FALSE(something);
    RunUntilPlaying();
    EXPECT_EQ(Status().MoveCount(), Status().InitialMoveCount());
    EXPECT_EQ(Get<PlayerInventoryModel>().Energy.EnergyCount(), 90);

    // What is only tried out changes nothing.
    Launch(Get<GameSceneController>().PlayInDemoMode(1));
    RunUntilPlaying();
    CollectEverything();
    RunUntilPlaying();
    EXPECT_EQ(Get<CommonModel>().CurrentLevelIndex(), 1);
    EXPECT_EQ(Get<PlayerInventoryModel>().Money.Get(), 0);
}

} // namespace
} // namespace game
