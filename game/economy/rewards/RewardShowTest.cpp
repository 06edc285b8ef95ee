/*
 * Plays the map in a test game, hands out rewards and checks what is claimed, when, and what
 * remains on the stage. The fixture runs the game to the map; Give() grants rewards unclaimed and
 * distributes them, and Run() lets time pass in frames. The claimed amounts are compared with
 * those from before, and the counts of visuals and effects show whether everything was given back.
 * Tooltips and markers are tested below the stage too, so that the same counts cover them.
 */
#include "app/startup/SceneManager.h"
#include "board/data/ItemId.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/RewardManager.h"
#include "economy/rewards/RewardDistributeSystem.h"
#include "economy/rewards/RewardMarker.h"
#include "economy/rewards/RewardStage.h"
#include "economy/rewards/RewardTooltip.h"
#include "economy/rewards/RewardTooltipManager.h"
#include "economy/rewards/RewardVisualLoader.h"
#include "engine/scene/Object.h"
#include "engine/testing/CaughtLog.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "testing/Finger.h"
#include "ui/effects/UIEffectLoader.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace game {
namespace {

// The map, on which the player gets something.
class RewardShowTest : public ::testing::Test {
protected:
    // EXPECT and not ASSERT, because a constructor can't return from a fatal failure the way
    // ASSERT needs.
    RewardShowTest()
    {
        _game.BeginAtLevel(5);
        EXPECT_TRUE(_game.RunUntilIn(SceneType::Meta));
    }

    // Asks the current scene each time, since one test moves from the map to a level.
    template <class T> T& Get() { return _game.Scene().Get<T>(); }
    int Coins() { return Get<PlayerInventoryModel>().Coin.GetClaimedAmount(); }
    int Hammers() { return Get<PlayerInventoryModel>().InGameBooster(ItemId::Hammer).GetClaimedAmount(); }

    // The order matters: the rewards are granted unclaimed first, and the visuals then claim what
    // was granted.
    std::vector<RewardVisualDistributeData> Give(const std::vector<Reward>& rewards)
    {
        Get<RewardManager>().GiveRewards(rewards, {}, Grant::Unclaimed);
        return Get<RewardDistributeSystem>().DistributeRewards(rewards);
    }
    std::size_t VisualsInUse() { return InUse<RewardVisual>(); }
    std::size_t EffectsInUse() { return InUse<UIEffectBase>(); }
    // Converts to frames of 16 ms and rounds down, so 1 s is 62 frames and 0.1 s is 6.
    void Run(Seconds time) { _game.RunFrames(static_cast<int>(time / 16ms)); }

    TestGame _game;

private:
    template <class T> std::size_t InUse()
    {
        // Counts only what lies below the stage. A visual under another parent would be missed.
        return Get<RewardStage>().object().template AllBelow<T>().size();
    }
};

TEST_F(RewardShowTest, EachIsClaimedWhenItArrives)
{
    const int coins = Coins(), hammers = Hammers();
    auto rewards = Give({
        {RewardTypes::Coin,   250},
        {RewardTypes::Hammer, 2  }
    });
    for (const auto& reward : rewards)
        reward.RewardVisual->AnimateSpawn(reward.SpawnPoint);
    Run(1s);
    // Appearing alone claims nothing, however long the reward is shown.
    EXPECT_EQ(Coins(), coins);

    const Task<> collecting = Get<RewardDistributeSystem>().CollectRewards(std::move(rewards));
    Run(1s);
    // After 1 s the hammers have arrived, but the coins, which burst into small pictures, are
    // still on their way. This shows that each reward is claimed on its own and not with the whole
    // group.
    EXPECT_EQ(Coins(), coins);
    EXPECT_EQ(Hammers(), hammers + 2);
    Run(1s);
    EXPECT_EQ(Coins(), coins + 250);
    EXPECT_TRUE(collecting.IsFinished());

    // Gives effects that outlast the collecting time to end before the counts are taken.
    Run(2s);
    EXPECT_EQ(VisualsInUse(), 0u);
    EXPECT_EQ(EffectsInUse(), 0u);
}

TEST_F(RewardShowTest, NoGlowStaysWhereARewardWasTakenInHaste)
{
    auto rewards = Give({
        {RewardTypes::Coin, 250}
    });
    // Looked up before `rewards` is moved into CollectRewards below.
    const CanvasGroup& glow = rewards[0].RewardVisual->transform().Find("glow")->object().Get<CanvasGroup>();
    rewards[0].RewardVisual->AnimateSpawn();
    // Just 6 frames after the start of AnimateSpawn, where the previous test waits a full second.
    // The collecting thus cuts into the appearance.
    Run(0.1s);
    const Task<> collecting = Get<RewardDistributeSystem>().CollectRewards(std::move(rewards));
    Run(0.5s);
    EXPECT_EQ(glow.Alpha(), 0);
}

TEST_F(RewardShowTest, SceneThatUnloadsInMidFlightLosesNothing)
{
    const int coins = Coins(), hammers = Hammers();
    auto rewards = Give({
        {RewardTypes::Coin,   250},
        {RewardTypes::Money,  900},
        {RewardTypes::Hammer, 2  }
    });
    // The third reward doesn't fly yet.
    const Task<> coinFlight = rewards[0].RewardVisual->AnimateCollectToCounter();
    const Task<> moneyFlight = rewards[1].RewardVisual->AnimateCollectToCounter();
    Run(0.5s);
    // Proves that the pictures are still in the air. If they had landed already, the checks after
    // the unloading would say nothing about a flight cut short.
    EXPECT_GT(EffectsInUse(), 10u);
    // A reward without a visual, since no popup or flight shows it yet.
    Get<RewardManager>().GiveReward({.Type = RewardTypes::Hammer, .Amount = 3}, "ChestTile",
                                    Grant::Unclaimed);

    _game.Scenes().TryLoadScene(SceneType::Game);
    ASSERT_TRUE(_game.RunUntilIn(SceneType::Game));
    // The flights have to end even though their scene is gone, or a caller that awaits them would
    // never go on.
    EXPECT_TRUE(coinFlight.IsFinished());
    EXPECT_TRUE(moneyFlight.IsFinished());
    EXPECT_EQ(Coins(), coins + 250);
    // 2 come from the visual that never took off, and 3 from the reward that had none.
    EXPECT_EQ(Hammers(), hammers + 2 + 3);
    EXPECT_EQ(VisualsInUse(), 0u);
    EXPECT_EQ(EffectsInUse(), 0u);

    // Levels have no counter for coins, so these shrink where they are.
    auto more = Give({
        {RewardTypes::Coin, 30}
    });
    const Task<> collecting = Get<RewardDistributeSystem>().CollectRewards(std::move(more));
    Run(1s);
    EXPECT_TRUE(collecting.IsFinished());
    // 250 from the map and 30 from here.
    EXPECT_EQ(Coins(), coins + 280);
    EXPECT_EQ(VisualsInUse(), 0u);
}

TEST_F(RewardShowTest, WhatCannotBeShownIsLeftOut)
{
    // Has to exist before Give(), which writes the warnings.
    engine::testing::CaughtLog log;
    // The first two have no visual to show them and the third has no amount, so TakeVisible()
    // keeps only the energy.
    const auto rewards = Give({
        {static_cast<RewardTypes>(99), 5},
        {RewardTypes::MoneyMultiplier, 2},
        {RewardTypes::Coin,            0},
        {RewardTypes::Energy,          3}
    });
    // ASSERT, because the next line reads the first element.
    ASSERT_EQ(rewards.size(), 1u);
    EXPECT_EQ(rewards[0].Reward.Type, RewardTypes::Energy);
    EXPECT_NE(log.Take().find("can't be shown"), std::string::npos);
}

TEST_F(RewardShowTest, SingleRewardsLieInOneRow)
{
    const std::vector<Reward> given{
        {RewardTypes::Rocket,  1  },
        {RewardTypes::Hammer,  1  },
        {RewardTypes::Coin,    100},
        {RewardTypes::Blender, 1  }
    };
    // Hammer and Blender share a category and fill one row. Rocket and Coin are the only ones of
    // theirs and form the other.
    EXPECT_EQ(RewardDistributeSystem::GetRowCount(given), 2);

    std::string order;
    for (const auto& [reward, visual, place] : Get<RewardDistributeSystem>().DistributeRewards(given))
        order += fmt::format("{} {},{}  ", ToAnalyticsName(reward.Type), place.x, place.y);
    // The text lists the rewards from the most important on, not row by row. Two rows 300 apart
    // start at y = -150, and two rewards 300 apart start at x = -150. The single ones lie at 150
    // because their row takes the higher of their categories.
    EXPECT_EQ(order, "coin -150,150  but -150,-150  mon 150,-150  rkt 150,150  ");
}

TEST_F(RewardShowTest, RowsNeverLeaveTheScreen)
{
    auto& show = Get<RewardDistributeSystem>();
    // Equal types always make a single row, so each round widens it by one reward. From five on,
    // DistributeRewards has to shrink it.
    for (std::size_t count = 1; count <= 9; ++count)
        for (const auto& reward :
             show.DistributeRewards(std::vector<Reward>(count, {RewardTypes::Coin, 5}))) {
            const RectTransform& visual = reward.RewardVisual->Rectangle();
            // The scale is read from the child `pivot`, not from the visual itself.
            const float half = RewardVisual::Width / 2 * visual.Find("pivot")->LocalScale().x;
            // A shrunk row is 1180 wide and reaches 590 to each side, below the limit of 642.
            EXPECT_LE(std::abs(reward.SpawnPoint.x) + half, 1284 / 2) << count;
        }
}

TEST_F(RewardShowTest, TooltipTellsTheMostValuableFirst)
{
    // The stage stands in for an icon here. What the tooltip shows then lies below it, where
    // AllBelow and VisualsInUse() find it.
    RectTransform& icon = Get<RewardStage>().Rectangle();
    auto& tooltips = Get<RewardTooltipManager>();
    const std::vector<Reward> rewards{
        {RewardTypes::XP,       1},
        {RewardTypes::Coin,     2},
        {RewardTypes::Helibomb, 3},
        {RewardTypes::Rocket,   4}
    };
    EXPECT_TRUE(tooltips.ShowTooltip(rewards, icon));
    std::string amounts;
    for (const Label* const label : icon.object().AllBelow<Label>())
        amounts += label->Text() + " ";
    // Rocket, Coin, XP, Helibomb: the tooltip has an order of its own, unlike the rows, where XP
    // comes before Coin and Coin before Rocket.
    EXPECT_EQ(amounts, "x4 2 1 x3 ");

    // A second touch on the same icon closes it.
    EXPECT_FALSE(tooltips.ShowTooltip(rewards, icon));
    // No frame has run since the second touch, so the visuals are given back at once.
    EXPECT_EQ(VisualsInUse(), 0u);

    EXPECT_TRUE(tooltips.ShowTooltip(rewards, icon));
    // Left alone, the tooltip closes by itself: it is still there after 2.5 s and gone a second
    // later.
    Run(2.5s);
    EXPECT_EQ(VisualsInUse(), 4u);
    Run(1s);
    EXPECT_EQ(VisualsInUse(), 0u);
}

TEST_F(RewardShowTest, ATouchOnATooltipOnlyClosesIt)
{
    Run(5s); // the headquarters lands
    RectTransform& icon = Get<RewardStage>().Rectangle();
    int clicks = 0;
    // This button lies under the tooltip and counts the touches that get through to it.
    icon.object().Add<Button>().Clicked.Add([&] { ++clicks; });
    const std::vector<Reward> rewards{
        {RewardTypes::Coin, 2}
    };
    ASSERT_TRUE(Get<RewardTooltipManager>().ShowTooltip(rewards, icon));
    Run(0.5s);
    const Transform& bubble = *icon.object().FindBelow<RewardTooltip>()->transform().Find("bubble");
    const Vec2 place(bubble.Position());
    std::vector<Canvas::Hit> hits;
    Canvas::FindHits(place, hits);
    ASSERT_FALSE(hits.empty());
    // The bubble has to be the foremost hit, or the tap below would test something else than a
    // touch on the tooltip.
    EXPECT_EQ(&hits.front().graphic->object(), &bubble.object());

    Finger(_game).Tap(place);
    EXPECT_EQ(VisualsInUse(), 0u);
    EXPECT_EQ(clicks, 0);
    // Nor does a double tap reach the map.
    Canvas::FindHits(place, hits);
    // Something still catches touches at this place right after the tooltip has closed.
    EXPECT_FALSE(hits.empty());
}

TEST_F(RewardShowTest, MarkersCoverSeveralRewards)
{
    // Made below the stage, so that VisualsInUse() also counts the visual inside the marker.
    auto& marker = _game.Get<BundleStore>()
                       .Find<Template>("reward_marker")
                       ->Make<RewardMarker>(_game.Scene(), &Get<RewardStage>().transform());
    Object& cloche = marker.transform().Find("cloche")->object();
    marker.Show({
        {RewardTypes::Coin, 5}
    });
    EXPECT_EQ(VisualsInUse(), 1u);
    EXPECT_FALSE(cloche.IsActive());

    marker.Show({
        {RewardTypes::Coin, 5},
        {RewardTypes::XP,   1},
        {RewardTypes::TNT,  1}
    });
    // The visual of the single coin was taken back, and several rewards get theirs only in the
    // tooltip.
    EXPECT_EQ(VisualsInUse(), 0u);
    // Three rewards lead to the golden cloche.
    EXPECT_EQ(cloche.Get<Image>().sprite(), _game.Get<BundleStore>().Find<Sprite>("cloche_gold"));
    cloche.Get<Button>().Click();
    EXPECT_EQ(VisualsInUse(), 3u);
    // The second click reaches ShowTooltip with the same marker and closes the tooltip again.
    cloche.Get<Button>().Click();
    EXPECT_EQ(VisualsInUse(), 0u);
}

} // namespace
} // namespace game
