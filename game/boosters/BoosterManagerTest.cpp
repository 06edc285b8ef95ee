/*
 * Plays boosters in a whole level, from the button's signal to the inventory, and counts what they
 * cost. Begin starts a level and waits until a booster can be used; Select stands for the button,
 * Tap and TapPiece aim on the BoosterScreen, and ExpectGameScreen waits until the game has the
 * screen back. The steps within a test build on each other, as inventory and coins carry over.
 */
#include "boosters/BoosterManager.h"

#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/effects/EffectsManager.h"
#include "board/level/LevelInputSystem.h"
#include "boosters/BoosterScreen.h"
#include "boosters/BoosterTool.h"
#include "economy/FeatureManager.h"
#include "economy/Freebies.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/container/SignalBus.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "level_scene/LevelSceneSignals.h"
#include "level_scene/hud/GameScreen.h"
#include "mechanics/PossibleMatchData.h"
#include "testing/Finger.h"
#include "testing/LevelSceneTest.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupManager.h"

#include <gtest/gtest.h>

namespace game {
namespace {

// A player in a level, with one of each booster.
struct BoosterManagerTest : LevelSceneTest {
    void SetUp() override { Begin(); }

    // Not only for SetUp: after a restart a test calls it again to get back into a level.
    void Begin()
    {
        Play(20);
        RunUntil([this] { return InLevel<BoosterManager>().CanUseBooster(); });
    }

    CountableInventoryItem& Own(int boosterId)
    {
        return Get<PlayerInventoryModel>().InGameBooster(boosterId);
    }
    bool IsAiming() { return Get<BoosterScreen>().IsShown(); }
    float ScreenAlpha()
    {
        return dynamic_cast<GameScreen&>(Get<ILevelScreen>()).object().Get<CanvasGroup>().Alpha();
    }
    void Select(int boosterId) { game.Scene().Signals().Fire(BoosterSelectedSignal{.BoosterId = boosterId}); }
    void Tap(Vec2 world)
    {
        // The BoosterScreen takes no touches at first.
        game.RunFrames(30);
        Finger(game).Tap(Camera::Main()->ToScreen(Vec3(world, 0)));
    }
    // A piece on which nothing lies.
    GridIndex FindPiece()
    {
        const auto& levelData = InLevel<LevelData>();
        for (const GridIndex& cell : levelData.Cells())
            if (ItemId::IsMatchItem(levelData[cell].Id) && !levelData.HasMatchBlocker(cell))
                return cell;
        return GridIndex::Null;
    }
    void TapPiece() { Tap(InLevel<LevelPlacementData>().GetGridIndexPosition(FindPiece())); }
    void ExpectGameScreen()
    {
        RunUntil([this] { return !IsAiming() && ScreenAlpha() == 1; });
        // The screen can be back before the pieces have come to rest, and the next Select would be
        // ignored until then.
        RunUntil([this] { return InLevel<BoosterManager>().CanUseBooster(); });
    }
};

TEST_F(BoosterManagerTest, ABoosterIsSpentWhenItHasWorked)
{
    const int moves = InLevel<LevelStatusData>().MoveCount();
    Select(ItemId::Hammer);
    EXPECT_TRUE(IsAiming());
    game.RunFrames(1);
    EXPECT_EQ(ScreenAlpha(), 0);
    // A click right after the screen has opened doesn't cancel the booster.
    Get<BoosterScreen>().object().FindBelow<Button>()->Click();
    game.RunFrames(30);
    EXPECT_TRUE(IsAiming());
    // The player chooses another booster while the screen of the first still fades.
    Get<BoosterScreen>().object().FindBelow<Button>()->Click();
    Select(ItemId::Cutter);
    game.RunFrames(30);
    // The end of the hammer's fade must leave the cutter's screen alone; ShowGameScreen looks at
    // _isScreenShown for that.
    EXPECT_TRUE(IsAiming());
    EXPECT_EQ(ScreenAlpha(), 0);
    // He cancels it: with the exit button, then with a touch beside the board.
    Get<BoosterScreen>().object().FindBelow<Button>()->Click();
    ExpectGameScreen();
    Select(ItemId::Hammer);
    Tap(InLevel<LevelPlacementData>().GetGridIndexPosition({0, 0}) + Vec2(-0.9f, 0.9f));
    ExpectGameScreen();
    EXPECT_EQ(Own(ItemId::Hammer).Get(), 1);

    Select(ItemId::Hammer);
    TapPiece();
    // The blow hasn't fallen yet: the booster is taken only on the successful response.
    EXPECT_EQ(Own(ItemId::Hammer).Get(), 1);
    // No second booster begins while the first one works.
    TapPiece();
    Select(ItemId::Chilibomb);
    ExpectGameScreen();
    EXPECT_EQ(Own(ItemId::Hammer).Get(), 0);
    // Select came while the hammer was at work, when CanUseBooster is false.
    EXPECT_EQ(Own(ItemId::Chilibomb).Get(), 1);

    for (const int booster : {ItemId::Chilibomb, ItemId::Ladle}) {
        Select(booster);
        // These two fire their request within Select, and the transaction shows the screen at
        // once. Without aiming there is nothing to cancel, so it has no button.
        EXPECT_TRUE(IsAiming());
        EXPECT_EQ(Get<BoosterScreen>().object().FindBelow<Button>(), nullptr);
        ExpectGameScreen();
        EXPECT_EQ(Own(booster).Get(), 0);
    }
    EXPECT_EQ(InLevel<LevelStatusData>().MoveCount(), moves);
}

TEST_F(BoosterManagerTest, WaitsForAMoveThatHasJustBegun)
{
    const PossibleMatch& move = InLevel<PossibleMatchData>().PossibleMatches.front();
    // No frame runs before the selection, so the swap still waits in the queue for the end of the
    // game loop.
    InLevel<LevelInputSystem>().Swipe(move.From, move.GetDirection());
    Select(ItemId::Ladle);
    EXPECT_FALSE(IsAiming());
    ExpectGameScreen();
    EXPECT_EQ(Own(ItemId::Ladle).Get(), 1);
}

TEST_F(BoosterManagerTest, CoinsBuyWhatIsMissing)
{
    auto& coins = Get<PlayerInventoryModel>().Coin;
    Own(ItemId::Hammer).Set(0);
    // The hammer costs 600, so 100 remain, too few for the cutter below.
    coins.Set(700);
    Select(ItemId::Hammer);
    EXPECT_TRUE(IsAiming());
    EXPECT_EQ(coins.Get(), 100);
    // The player keeps the booster.
    game.Scene().Signals().Fire(BoosterSelectionCancelledSignal{.BoosterId = ItemId::Hammer});
    ExpectGameScreen();
    // Bought, then not used: TryBuy raised the count from 0 to 1, and a cancellation doesn't lower
    // it.
    EXPECT_EQ(Own(ItemId::Hammer).Get(), 1);

    // Without enough coins, the shop opens instead of the BoosterScreen.
    Own(ItemId::Cutter).Set(0);
    Select(ItemId::Cutter);
    EXPECT_FALSE(IsAiming());
    Popup* shop = nullptr;
    RunUntil([&] { return (shop = Get<PopupManager>().object().FindBelow<Popup>()) != nullptr; });
    EXPECT_EQ(shop->Id(), "shop");
    game.RunFrames(60);
    const Task<> closing = shop->Dismiss();
    RunUntil([&] { return closing.IsFinished(); });
    EXPECT_EQ(coins.Get(), 100);

    // A booster is only free once.
    Get<Freebies>().SetBoosterFree(ItemId::Cutter, true);
    // With 0 owned and 100 coins, only the freebie opens the way.
    Select(ItemId::Cutter);
    TapPiece();
    ExpectGameScreen();
    EXPECT_FALSE(Get<Freebies>().IsBoosterFree(ItemId::Cutter));
    // Still 0 and not -1: a free use decrements by 0.
    EXPECT_EQ(Own(ItemId::Cutter).Get(), 0);
    EXPECT_EQ(coins.Get(), 100);
}

TEST_F(BoosterManagerTest, ADoubleTapOnTheExitBuysNothing)
{
    auto& coins = Get<PlayerInventoryModel>().Coin;
    // Enough coins, and no cutter in the inventory: a tap that got through to its button would buy
    // one and change this sum.
    coins.Set(5000);
    // The cutter's button lies behind the exit.
    Get<FeatureManager>().SlicerUnlocked = true;
    Own(ItemId::Cutter).Set(0);
    Select(ItemId::Hammer);
    game.RunFrames(30);
    // Looked up before the first tap, which makes the screen go away; both taps need the same
    // place.
    const std::optional<Vec2> exit = Finger::FindPlace(*Get<BoosterScreen>().object().FindBelow<Button>());
    ASSERT_TRUE(exit);
    Finger(game).Tap(*exit);
    game.RunFrames(5);
    Finger(game).Tap(*exit);
    ExpectGameScreen();
    EXPECT_EQ(coins.Get(), 5000);
}

TEST_F(BoosterManagerTest, TheHalvesOfTheCleaverLeaveLargeWindows)
{
    // A wide window shows more beside the board, so the halves have further to go until they are
    // out of view.
    Screen::Resize(1280, 720);
    game.RunFrames(2);
    auto* const cleaver = InLevel<EffectsManager>().PlayAt<BoosterTool>(
        "cutter_parting", Vec3(InLevel<LevelPlacementData>().BoardCenter(), 0));
    const Transform& tool = *cleaver->transform().Find("tool/tool");
    game.RunFrames(70);
    const Rect view = Camera::Main()->View();
    EXPECT_LT(tool.Find("edge")->Position().x, view.Min.x);
    EXPECT_GT(tool.Find("spine")->Position().x, view.Max.x);
}

TEST_F(BoosterManagerTest, AKilledGameNeitherLosesNorDoublesOne)
{
    Own(ItemId::Hammer).Set(0);
    Get<PlayerInventoryModel>().Coin.Set(700);
    game.RunFrames(2);
    Select(ItemId::Hammer);
    TapPiece();
    // Killed before the blow falls: the purchase is saved, the use isn't, so 700 - 600 = 100 coins
    // and the hammer are there again.
    game.Restart(TestGame::End::Killed);
    Begin();
    EXPECT_EQ(Own(ItemId::Hammer).Get(), 1);
    EXPECT_EQ(Get<PlayerInventoryModel>().Coin.Get(), 100);

    Select(ItemId::Hammer);
    TapPiece();
    RunUntil([this] { return Own(ItemId::Hammer).Get() == 0; });
    game.RunFrames(2);
    // This time the count had already dropped, so the use must be in the save.
    game.Restart(TestGame::End::Killed);
    Begin();
    EXPECT_EQ(Own(ItemId::Hammer).Get(), 0);
}

TEST_F(BoosterManagerTest, ALevelThatBeginsAnewKnowsNothingOfIt)
{
    Select(ItemId::Hammer);
    TapPiece();
    // Cuts off the hammer before it succeeds, so it mustn't be taken.
    game.Scene().Signals().Fire(RefreshLevelSignal{});
    game.RunFrames(2);
    RunUntil([this] {
        const auto* const manager = Get<GameSceneController>().FindInLevel<BoosterManager>();
        // For a while there may be no level and so no manager.
        return manager != nullptr && manager->CanUseBooster();
    });
    ExpectGameScreen();
    EXPECT_EQ(Own(ItemId::Hammer).Get(), 1);
}

TEST_F(BoosterManagerTest, TheLastBlowWinsTheLevel)
{
    Select(ItemId::Hammer);
    TapPiece();
    // The response has come, but the game's screen waits for the delay it names; the goals are met
    // in between.
    RunUntil([this] { return Own(ItemId::Hammer).Get() == 0; });
    game.CollectAllGoals();
    // The game screen comes back after the booster, and disappears again for the popup with the rewards.
    RunUntil([this] { return !IsAiming() && ScreenAlpha() == 1; });
    const auto& popups = Get<PopupManager>();
    RunUntil([&] {
        const Popup* const popup = popups.object().FindBelow<Popup>();
        return popup != nullptr && popup->Id() == "level_win_rewards";
    });
    // Leaves time for a late ShowGameScreenSignal, which would bring the game's screen back while
    // the popup is open.
    game.RunFrames(120);
    EXPECT_EQ(ScreenAlpha(), 0);
}

} // namespace
} // namespace game
