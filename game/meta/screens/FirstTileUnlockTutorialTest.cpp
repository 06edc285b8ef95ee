/*
 * Plays the first tile lesson in a running game, mostly by touches at places on the screen. The
 * fixture starts each test on the map, and the money a test adds decides the path: none keeps the
 * lesson waiting, 1000 pays for the first tile but not the second, and 5000 pays for both.
 * TapUntil() builds on RunUntil(), which returns false when its condition doesn't come true in
 * time.
 */
#include "economy/PlayerInventoryModel.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/input/InputQueue.h"
#include "engine/scene/Object.h"
#include "engine/ui/EventSystem.h"
#include "meta/map/MapCameraController.h"
#include "meta/map/MapManager.h"
#include "meta/map/episodes/MapData.h"
#include "meta/map/tiles/LockedTileView.h"
#include "meta/map/tiles/MapTileViewManager.h"
#include "meta/screens/MetaTutorialManager.h"
#include "testing/Finger.h"
#include "ui/attention/AttentionManager.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupManager.h"
#include "ui/widgets/PointingHand.h"
#include "ui/widgets/SpeechBubble.h"

#include <gtest/gtest.h>

namespace game {
namespace {

constexpr MetaTutorial Lesson = MetaTutorial::FirstTileUnlock;

// A player who comes from the first level with its money.
struct FirstTileUnlockTutorialTest : ::testing::Test {
    TestGame game;

    void SetUp() override
    {
        game.BeginAtLevel(2);
        // A fatal failure in SetUp() keeps googletest from running the test's body, so the tests
        // can count on being on the map.
        ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
    }

    template <class T> T& Get() { return game.Scene().Get<T>(); }
    bool IsRunning() { return Get<MetaTutorialManager>().IsTutorialActive(Lesson); }
    bool IsBuilt(const TileIndex& cell) { return Get<MapData>().IsUnlocked(cell); }

    Popup* FindPopup() { return Get<AttentionManager>().GetActiveAttention<Popup>(AttentionLayers::Home); }

    // Taps again and again.
    template <class Condition> bool TapUntil(const TileIndex& cell, Condition condition)
    {
        // One round takes ten frames: two with the finger down and eight after it is lifted. The
        // condition is read at the end, so there is at least one round. Without a locked view
        // there is no press, and the frames just pass.
        return game.RunUntil([&] {
            if (const auto* price =
                    dynamic_cast<LockedTileView*>(Get<MapTileViewManager>().GetTileView(cell)))
                InputQueue::Press(0, Get<MapCameraController>().camera().ToScreen(price->PointingPlace()));
            game.RunFrames(2);
            InputQueue::Release(0);
            game.RunFrames(8);
            return condition();
        });
    }
};

TEST_F(FirstTileUnlockTutorialTest, LeadsFromTheFirstTileToTheNextLevel)
{
    Get<PlayerInventoryModel>().Money.Increment(1000);
    ASSERT_TRUE(game.RunUntil([&] { return IsRunning(); }));

    // Other tiles stay locked.
    int taps = 0;
    // Thirty rounds make 300 frames of tapping beside the goal. The counter ends them, so the
    // result says nothing.
    TapUntil({0, 1}, [&] { return ++taps == 30; });
    EXPECT_FALSE(IsBuilt({0, 1}));
    ASSERT_TRUE(TapUntil({1, 0}, [&] { return IsBuilt({1, 0}); }));
    ASSERT_TRUE(TapUntil({2, 1}, [&] { return FindPopup() != nullptr; }));
    EXPECT_EQ(FindPopup()->Id(), "not_enough_money");
    // While the lesson runs, a touch beside the popup must not close it.
    Launch(FindPopup()->RequestDismissOnBlockerTouch());
    ASSERT_NE(FindPopup(), nullptr);
    EXPECT_TRUE(IsRunning());

    // PreLevelPopup does the same.
    Get<MetaTutorialManager>().FinishTutorial(Lesson);
    // The lesson is finished before the popup goes. The other way round, the hand could come back
    // for the second tile.
    Launch(FindPopup()->Dismiss());
    EXPECT_TRUE(game.RunUntil([&] { return !Get<MapManager>().HighlightedTile.has_value(); }));
    Get<PlayerInventoryModel>().Money.Increment(1000);
    EXPECT_TRUE(TapUntil({0, 1}, [&] { return IsBuilt({0, 1}); }));
}

TEST_F(FirstTileUnlockTutorialTest, LetsWhoHasMoneyForTwoTilesGoOn)
{
    Get<PlayerInventoryModel>().Money.Increment(5000);
    ASSERT_TRUE(TapUntil({1, 0}, [&] { return IsBuilt({1, 0}); }));
    // These taps also have to answer the TapToContinue() about the rewards, which comes before the
    // second tile.
    ASSERT_TRUE(TapUntil({2, 1}, [&] { return IsBuilt({2, 1}); }));
    EXPECT_TRUE(game.RunUntil([&] { return !IsRunning(); }));
    EXPECT_TRUE(Get<MetaTutorialManager>().IsCompleted(Lesson));
}

TEST_F(FirstTileUnlockTutorialTest, PointsAtTheTileAgainAfterAPopupThatCameByItself)
{
    Get<PlayerInventoryModel>().Money.Increment(5000);
    ASSERT_TRUE(TapUntil({1, 0}, [&] { return IsBuilt({1, 0}); }));
    const auto isPointing = [&] { return Get<PopupManager>().object().FindBelow<PointingHand>() != nullptr; };
    // Taps on another tile get past the rewards without building the second one. The highlight
    // moves before the camera flies and the hand appears after it, so both are asked.
    ASSERT_TRUE(TapUntil(
        {0, 1}, [&] { return isPointing() && Get<MapManager>().HighlightedTile == TileIndex(2, 1); }));
    Get<PopupManager>().Show("purchase_successful");
    ASSERT_TRUE(game.RunUntil([&] { return FindPopup() != nullptr && !isPointing(); }));
    Launch(FindPopup()->Dismiss());
    ASSERT_TRUE(game.RunUntil(isPointing));
    ASSERT_TRUE(TapUntil({2, 1}, [&] { return IsBuilt({2, 1}); }));
    EXPECT_TRUE(game.RunUntil([&] { return !IsRunning(); }));
}

TEST_F(FirstTileUnlockTutorialTest, GoesOnAfterATapOnWhatItSays)
{
    Get<PlayerInventoryModel>().Money.Increment(5000);
    ASSERT_TRUE(TapUntil({1, 0}, [&] { return IsBuilt({1, 0}); }));
    const auto findBubble = [&] { return Get<PopupManager>().object().FindBelow<SpeechBubble>(); };
    // The bubble of the first tile may still be there. It has to go, so that the next one found is
    // that about the rewards.
    ASSERT_TRUE(game.RunUntil([&] { return findBubble() == nullptr; }));
    ASSERT_TRUE(game.RunUntil([&] { return findBubble() != nullptr; }));
    // Taps count after the bubble has faded in.
    game.RunFrames(30);
    Finger(game).Tap(Vec2(findBubble()->transform().Position()));
    EXPECT_TRUE(game.RunUntil([&] { return Get<MapManager>().HighlightedTile == TileIndex(2, 1); }));
}

TEST_F(FirstTileUnlockTutorialTest, PointsAtTheTileInAWindowOfAnotherSize)
{
    Get<PlayerInventoryModel>().Money.Increment(1000);
    const auto findHand = [&]() -> PointingHand* {
        const std::vector<PointingHand*> hands = Get<PopupManager>().object().AllBelow<PointingHand>();
        return hands.empty() ? nullptr : hands.front();
    };
    ASSERT_TRUE(game.RunUntil([&] { return findHand() != nullptr; }));
    // A wide window moves the map, which stays there in the narrow one.
    for (const auto& [width, height] : {std::pair(1920, 1080), std::pair(540, 960)}) {
        Screen::Resize(width, height);
        game.RunFrames(120);
    }
    ASSERT_NE(findHand(), nullptr);
    // A single tap where the hand is now: it builds the tile if the hand has followed the last
    // resize.
    Finger(game).Tap(Vec2(findHand()->transform().Position()));
    EXPECT_TRUE(IsBuilt({1, 0}));
}

TEST_F(FirstTileUnlockTutorialTest, WaitsForWhoHasTooLittle)
{
    EXPECT_FALSE(game.RunUntil([&] { return IsRunning(); }));
    // Run() left before Begin(), so input is free and the lesson is still to be shown.
    EXPECT_TRUE(Get<EventSystem>().IsEnabled());
    EXPECT_TRUE(Get<MetaTutorialManager>().ShouldShow(Lesson));
}

} // namespace
} // namespace game
