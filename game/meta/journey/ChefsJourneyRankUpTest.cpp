/*
 * Plays through new ranks in a running game, from the XP to the coins. The fixture opens the map
 * with a chosen amount of XP, and the tests then win the missing point on the map or bring it back
 * from a level. They check that the popup comes and that the coins are paid exactly once, even if
 * the player leaves at an awkward moment. The last two look at the journey's marker and at popups
 * opened without data.
 */
#include "app/persistence/Prefs.h"
#include "app/startup/SceneManager.h"
#include "board/data/ItemId.h"
#include "board/level/LastPlayedLevelData.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/RewardManager.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "meta/screens/MetaScreen.h"
#include "testing/Finger.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupManager.h"

#include <gtest/gtest.h>

namespace game {
namespace {

// The player has one XP less than the first new rank asks for, which pays 150 coins.
struct ChefsJourneyRankUpTest : ::testing::Test {
    TestGame game;

    // Sets the XP before the map loads. The default of 2 leaves one point to the rank that pays.
    void OpenMap(int xp = 2)
    {
        game.BeginAtLevel(5);
        game.Get<UserPrefs>().SetInt("XP", xp);
        game.Get<UserPrefs>().SetInt("meta_tutorial_FirstTileUnlock", 1);
        ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
        // The headquarters lands first.
        game.RunFrames(400);
    }
    // Fetched from the current scene at each call, so it also works after a test has changed
    // scenes.
    PlayerInventoryModel& Inventory() { return game.Scene().Get<PlayerInventoryModel>(); }
    int Coins() { return Inventory().Coin.GetClaimedAmount(); }

    // Grants the point unclaimed and then claims it, and returns when the popup is there. The
    // coins are not paid yet at that time.
    void WinRank()
    {
        Inventory().XP.Increment(1, Grant::Unclaimed);
        Inventory().XP.Claim(1);
        ASSERT_TRUE(game.RunUntil([&] { return game.FindPopup(RankPopup) != nullptr; }));
    }

    static constexpr const char* RankPopup = "chef_journey_milestone_reached";
};

TEST_F(ChefsJourneyRankUpTest, ShowsANewRankAndThenPaysIt)
{
    OpenMap();
    // Payment is measured against this, so the tests don't depend on how many coins the player
    // starts with.
    const int before = Coins();
    WinRank();
    EXPECT_EQ(Coins(), before);
    // A touch can't cut it short, but it goes by itself.
    Launch(game.FindPopup(RankPopup)->RequestDismissOnBlockerTouch());
    // The touch came before the popup was ready, so it must still be open after these frames.
    game.RunFrames(30);
    ASSERT_NE(game.FindPopup(RankPopup), nullptr);
    // No further touch follows: the popup has to close by itself before the rewards are collected.
    ASSERT_TRUE(game.RunUntil([&] { return Coins() == before + 150; }));
    // Runs on after the payment, to see that the popup is gone and that the coins aren't paid a
    // second time.
    game.RunFrames(300);
    EXPECT_EQ(game.FindPopup(RankPopup), nullptr);
    EXPECT_EQ(Coins(), before + 150);
}

TEST_F(ChefsJourneyRankUpTest, PaysAlsoWhenTheMapGoesMeanwhile)
{
    OpenMap();
    const int before = Coins();
    WinRank();
    // Far enough for the celebration to have begun, but with the coins still unpaid when the scene
    // changes.
    game.RunFrames(100);
    ASSERT_TRUE(game.Scenes().TryLoadScene(SceneType::Game));
    ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
    // Checked in the level's scene: leaving the map must neither lose the reward nor double it.
    EXPECT_EQ(Coins(), before + 150);
}

TEST_F(ChefsJourneyRankUpTest, IsSeenHoweverQuicklyThePlayerGoesOn)
{
    // Frames between the map's opening and the first press, so that the presses meet different
    // stages of its start.
    for (const int wait : {0, 20, 40, 60, 90, 120, 180, 240}) {
        SCOPED_TRACE(wait);
        OpenMap();
        const int before = Coins();
        ASSERT_TRUE(game.Scenes().TryLoadScene(SceneType::Game));
        ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
        game.RunFrames(60); // the loading view fades
        // The point that is missing for the rank, won in a level this time. It is given unclaimed,
        // and the test never claims it itself, unlike WinRank.
        const Reward xp{.Type = RewardTypes::XP, .Amount = 1};
        game.Scene().Get<LastPlayedLevelData>().Rewards = {xp};
        game.Scene().Get<RewardManager>().GiveReward(xp, "LevelEnd", Grant::Unclaimed);
        ASSERT_TRUE(game.Scenes().TryLoadScene(SceneType::Meta));
        ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));

        // He presses whatever leads into the next level.
        game.RunFrames(wait);
        Finger finger(game);
        const auto& screen = game.Scene().Get<MetaScreen>();
        // Tries both play buttons again and again until the rank's popup shows up. If the presses
        // led into a level first, the popup would not be found and the test would fail.
        ASSERT_TRUE(game.RunUntil([&] {
            finger.TryPress(screen.PlayButton().object().Get<Button>());
            if (const Popup* const popup = game.FindPopup("prelevel"))
                finger.TryPress(popup->transform().Find("panel/content/play")->object().Get<Button>());
            return game.FindPopup(RankPopup) != nullptr;
        }));
        ASSERT_TRUE(game.RunUntil([&] { return Coins() == before + 150; }));
        // Each wait needs a player who hasn't got the rank yet.
        game.Restart();
    }
}

TEST_F(ChefsJourneyRankUpTest, WaitsForAPlayerWhoIsOnHisWayIntoALevel)
{
    OpenMap();
    game.Scene().Get<PopupManager>().Show("prelevel");
    ASSERT_TRUE(game.RunUntil([&] { return game.FindPopup("prelevel") != nullptr; }));
    // The rank is won only once the popup before the level is open.
    game.RunFrames(30);
    Inventory().XP.Increment(1, Grant::Unclaimed);
    Inventory().XP.Claim(1);
    // Just a few frames, so that the player goes on into the level right after winning the rank.
    game.RunFrames(5);
    ASSERT_TRUE(game.Click("prelevel", "panel/content/play"));
    ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
    game.RunFrames(60);
    ASSERT_TRUE(game.Scenes().TryLoadScene(SceneType::Meta));
    ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
    // The rank was not lost on the way: it comes up when the map opens again.
    EXPECT_TRUE(game.RunUntil([&] { return game.FindPopup(RankPopup) != nullptr; }));
}

TEST_F(ChefsJourneyRankUpTest, TheJourneyMarksThePlayersPlaceBetweenTwoRanks)
{
    // The expected text of the marker, or null where it must be hidden. It hides when no part of
    // the way to the next rank is done, as with 1 and 9 XP, which lie exactly on a rank; 7 lies
    // between two.
    const struct {
        int xp;
        const char* marker;
    } cases[] = {
        {1,     nullptr},
        {7,     "7"    },
        {9,     nullptr},
        // Beyond the last one there is nothing more to reach.
        {90000, nullptr},
    };
    for (const auto& [xp, marker] : cases) {
        SCOPED_TRACE(xp);
        OpenMap(xp);
        game.Scene().Get<PopupManager>().Show("chefs_journey");
        ASSERT_TRUE(game.RunUntil([&] { return game.FindPopup("chefs_journey") != nullptr; }));
        game.RunFrames(130);
        const Transform& shown = *game.FindPopup("chefs_journey")->transform().Find("road/content/marker");
        // ChefsJourneyPopup switches the marker's object off rather than removing it, so it can be
        // found in every case.
        EXPECT_EQ(shown.object().IsActive(), marker != nullptr);
        if (marker != nullptr)
            EXPECT_EQ(shown.Find("xp")->object().Get<Label>().Text(), marker);
        EXPECT_TRUE(game.Click("chefs_journey", "safeArea/exit"));
        game.Restart();
    }
}

// Opened without data, and closed as early as possible.
TEST_F(ChefsJourneyRankUpTest, ItsPopupsBearToBeOpenedTwiceWithNothingToTell)
{
    OpenMap();
    for (const char* const id : {"chefs_journey", RankPopup, "prelevel"}) {
        SCOPED_TRACE(id);
        // Asked for twice in a row, so the second opening has to cope with what the first one left
        // behind. The rank's popup has no OnSeen to call here.
        game.Scene().Get<PopupManager>().Show(id);
        game.Scene().Get<PopupManager>().Show(id);
        ASSERT_TRUE(game.RunUntil([&] { return game.FindPopup(id) != nullptr; }));
        // Goes back once per call and tells whether the popup is gone. RunUntil repeats it,
        // because a popup may not react to the first attempt.
        const auto goBack = [&] {
            Finger(game).GoBack();
            return game.FindPopup(id) == nullptr;
        };
        ASSERT_TRUE(game.RunUntil(goBack));
        // Gives the second request time to open the popup before it is closed again.
        game.RunFrames(5);
        ASSERT_TRUE(game.RunUntil(goBack));
    }
}

} // namespace
} // namespace game
