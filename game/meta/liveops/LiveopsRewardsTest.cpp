/*
 * Plays a game up to the map and checks there how event rewards are shown and claimed and how the
 * bars announce them. Win does the bookkeeping of a won level, and AddAttention then queues the
 * popup. The bar tests leave the tracker out and feed a button's bar directly. The numbers of
 * frames decide which stage of an animation a check meets, so they depend on the durations in the
 * widgets.
 */
#include "app/startup/SceneManager.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/RewardManager.h"
#include "engine/scene/Object.h"
#include "engine/ui/Image.h"
#include "meta/liveops/MetaLiveopsButtonWidget.h"
#include "meta/liveops/MetaLiveopsButtons.h"
#include "meta/liveops/MetaRewardTracker.h"
#include "meta/liveops/RewardTrackerWidget.h"
#include "testing/Finger.h"
#include "ui/popups/Popup.h"

#include <gtest/gtest.h>

namespace game {
namespace {

// The map, to which the player comes back from a level that has brought something for live events.
struct LiveopsRewardsTest : ::testing::Test {
    TestGame game;

    void SetUp() override
    {
        game.BeginAtLevel(2);
        ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
        game.RunFrames(300); // the headquarters lands
    }

    template <class T> T& Get() { return game.Scene().Get<T>(); }
    int Coins() { return Get<PlayerInventoryModel>().Coin.GetClaimedAmount(); }
    // Both calls are needed: the first grants the coins, which Coins() doesn't count while they
    // are unclaimed, and the second only notes them for the popup.
    void Win(int coins)
    {
        const std::vector<Reward> step{
            {RewardTypes::Coin, coins}
        };
        Get<RewardManager>().GiveRewards(step, "test", Grant::Unclaimed);
        Get<MetaRewardTracker>().GiveRewards("city_tour_reward", step);
    }
};

TEST_F(LiveopsRewardsTest, AreShownAndClaimedOnTheMap)
{
    const int coins = Coins();
    // Both wins carry the same id and end up in one set, so going back once claims 10 + 20 = 30.
    Win(10);
    Win(20);
    Get<MetaRewardTracker>().AddAttention();
    game.RunFrames(200);
    EXPECT_EQ(Coins(), coins);
    Finger(game).GoBack();
    game.RunFrames(200);
    EXPECT_EQ(Coins(), coins + 30);

    // A player who leaves before gets them, too.
    Win(5);
    Get<MetaRewardTracker>().AddAttention();
    game.RunFrames(5);
    ASSERT_TRUE(game.Scenes().TryLoadScene(SceneType::Game));
    ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
    EXPECT_EQ(Coins(), coins + 35);
}

TEST_F(LiveopsRewardsTest, DarkenTheMapAtOnce)
{
    Win(10);
    Get<MetaRewardTracker>().AddAttention();
    ASSERT_TRUE(game.RunUntil([this] { return game.FindPopup("liveops_reward") != nullptr; }));
    // Else the map would flash up after the jigsaw, which closes when its rewards are claimed.
    game.RunFrames(8);
    const Object& shade = game.FindPopup("liveops_reward")->transform().Find("shade")->object();
    EXPECT_GT(shade.Get<Image>().Tint().A, 0.8f);
}

TEST_F(LiveopsRewardsTest, BarsShowAllThatComes)
{
    const MetaLiveopsButtons& buttons = Get<MetaLiveopsButtons>();
    RewardTrackerWidget& bar = *Get<MetaLiveopsButtons>().Add("city_tour_button")->Tracker();
    bar.Initialize(
        {
            {2,  {{RewardTypes::Coin, 5}}                      },
            {5,  {{RewardTypes::Coin, 5}, {RewardTypes::XP, 1}}},
            {10, {{RewardTypes::Coin, 5}}                      }
    },
        1);
    // From 1 to 3: the bar passes step 2 and stops on its way to 5.
    const Task<> first = bar.AddProgress(2);
    game.RunFrames(40);
    // 3 + 20 is cut to the last step, 10. The bar is still out, so both tasks wait for the same
    // end.
    const Task<> second = bar.AddProgress(20);
    game.RunFrames(60);
    EXPECT_FALSE(first.IsFinished());
    EXPECT_TRUE(buttons.AreShowingProgress());
    game.RunFrames(300);
    EXPECT_TRUE(first.IsFinished());
    EXPECT_TRUE(second.IsFinished());
    EXPECT_FALSE(buttons.AreShowingProgress());

    // There is nothing left to reach.
    const Task<> third = bar.AddProgress(3);
    // The target stays at 10, so the bar slides out and ends the task without filling.
    game.RunFrames(60);
    EXPECT_TRUE(third.IsFinished());
}

TEST_F(LiveopsRewardsTest, ATapOnABarPressesItsButtonInsteadOfTheMap)
{
    MetaLiveopsButtonWidget& button = *Get<MetaLiveopsButtons>().Add("city_tour_button");
    // A locked button would answer the tap with a hint and not tell Clicked.
    button.Activate();
    int clicks = 0;
    button.Clicked.Add([&] { ++clicks; });
    RewardTrackerWidget& bar = *button.Tracker();
    bar.Initialize(
        {
            {2, {{RewardTypes::Coin, 5}}}
    },
        0);
    const Task<> progress = bar.AddProgress(1);
    game.RunFrames(40);
    // Taken while the bar is out, so that the second tap goes to the same point after the bar has
    // gone.
    const Vec2 place(bar.transform().Find("content/reward")->Position());
    Finger(game).Tap(place);
    EXPECT_EQ(clicks, 1);

    // Where it was, the map lies open again.
    game.RunFrames(100);
    Finger(game).Tap(place);
    EXPECT_EQ(clicks, 1);
}

} // namespace
} // namespace game
