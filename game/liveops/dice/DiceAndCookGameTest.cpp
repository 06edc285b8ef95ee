/*
 * Plays the dice event through its popups as a player would, with clicks, waiting frames and jumps
 * of the clock, and then looks at the open popups, the event's state and the coins. Begin has to
 * come first in each test, since it starts the game and unlocks the event with the dice that the
 * test needs. The board is then opened through the starter popup or the event's button. Frames are
 * run wherever an animation has to get somewhere before the next check.
 */
#include "app/persistence/Prefs.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/Random.h"
#include "liveops/LiveopsButtons.h"
#include "liveops/LiveopsManager.h"
#include "liveops/dice/DiceAndCookTileLiveopsController.h"
#include "liveops/popups/LiveopsPopupData.h"
#include "meta/map/episodes/EpisodeData.h"
#include "testing/Finger.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupManager.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace game {
namespace {

// On the map, with an event whose burger is complete after two tomatoes.
struct DiceAndCookGameTest : ::testing::Test {
    TestGame game;

    // Returns void because the ASSERT macros can only be used in such functions.
    void Begin(int dice)
    {
        game.BeginAtLevel(12);
        ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
        // A stage pays 50 coins and the end of the event 20, so the balance tells which of them
        // has been paid. The event lasts 60 minutes, which is why the tests pass its end by
        // running the clock for one hour.
        Json tile = {
            {"minutes",                    60                                                      },
            {"initial_dice_amount",        dice                                                    },
            {"dice_spend_amount_per_roll", 1                                                       },
            {"board_steps",                Json::array()                                           },
            {"stages",                     Json::array()                                           },
            {"game_end_rewards",           Json::array({{{"reward_type", "coin"}, {"amount", 20}}})}
        };
        // Plates with an even index pay one token and the odd ones nothing. No plate pays dice, so
        // the dice count can only go down by rolling.
        for (int i = 0; i < 20; ++i)
            tile["board_steps"].push_back({
                {"type",   i % 2 == 0 ? "token" : "miss"},
                {"amount", 1                            }
            });
        for (int i = 0; i < 2; ++i)
            tile["stages"].push_back({
                {"required_token", 1                                                       },
                {"rewards",        Json::array({{{"reward_type", "coin"}, {"amount", 50}}})}
            });
        ASSERT_TRUE(Event().OnTileUnlocked({.Id = "dice_and_cook", .CustomData = {tile.dump()}}, 0));
        Event().OnStarterPopupDismissed();
        game.RunFrames(60);
        ASSERT_NE(game.Scene().Get<LiveopsButtons>().Of(Event()), nullptr);
    }
    // Looks the event up in the current scene on each call, so a test holds no reference from an
    // earlier scene. The result of Find is dereferenced, so the event has to be known to the
    // manager, which it is even before its tile is unlocked.
    BaseLiveopsController& Event() { return *game.Scene().Get<LiveopsManager>().Find("dice_and_cook"); }
    int Coins() { return game.Scene().Get<PlayerInventoryModel>().Coin.GetClaimedAmount(); }
};

TEST_F(DiceAndCookGameTest, TheBoardIsPlayedToItsEnd)
{
    Begin(500);
    const int coins = Coins();
    game.Scene().Get<PopupManager>().Show(
        "dice_and_cook_starter",
        LiveopsPopupData{.LiveopsId = "dice_and_cook", .Trigger = std::string(LiveopsPopupData::TileUnlock)});
    ASSERT_TRUE(game.Click("dice_and_cook_starter", "play"));
    // The map doesn't flash up between them.
    ASSERT_TRUE(game.RunUntil([this] { return game.FindPopup("dice_and_cook_starter") == nullptr; }));
    ASSERT_NE(game.FindPopup("dice_and_cook"), nullptr);
    game.RunFrames(150);

    // The player rolls whenever that is possible, and touches all that comes.
    for (int i = 0; i < 200 && game.FindPopup("dice_and_cook_completed") == nullptr; ++i) {
        // A won event is only waited for: the roll button closes the board then, and the test
        // wants to see the finale appear above it.
        if (game.FindPopup("reward") != nullptr)
            Finger(game).GoBack();
        else if (!Event().IsWon())
            ASSERT_TRUE(game.Click("dice_and_cook", "controls/roll"));
        game.RunFrames(60);
    }
    // The finale comes by itself, over the board.
    EXPECT_NE(game.FindPopup("dice_and_cook"), nullptr);
    ASSERT_NE(game.FindPopup("dice_and_cook_completed"), nullptr);
    for (int i = 0; i < 20 && game.FindPopup("dice_and_cook_completed") != nullptr; ++i) {
        Finger(game).GoBack();
        game.RunFrames(60);
    }
    EXPECT_EQ(game.FindPopup("dice_and_cook"), nullptr);
    EXPECT_EQ(Event().State(), LiveopsState::Claimed);
    // Two stages at 50 coins make 100. The 20 coins for the end of the event would break the exact
    // sum, so this also shows that they aren't paid on top.
    EXPECT_EQ(Coins(), coins + 100);
    game.RunFrames(60);
    EXPECT_EQ(game.Scene().Get<LiveopsButtons>().Of(Event()), nullptr);
}

TEST_F(DiceAndCookGameTest, TheFirstDiceAreRolledEvenIfTheTimeIsUpDuringTheIntroduction)
{
    Begin(5);
    game.Scene().Get<PopupManager>().Show(
        "dice_and_cook_starter",
        LiveopsPopupData{.LiveopsId = "dice_and_cook", .Trigger = std::string(LiveopsPopupData::TileUnlock)});
    ASSERT_TRUE(game.RunUntil([&] { return game.FindPopup("dice_and_cook_starter") != nullptr; }));
    game.Run(std::chrono::hours(1));
    ASSERT_TRUE(game.Click("dice_and_cook_starter", "play"));
    ASSERT_TRUE(game.Click("dice_and_cook", "controls/roll"));
    // One die of five is gone right after the click, because the controller settles the turn
    // before the dice is thrown. No frames have to be run for the animation.
    EXPECT_EQ(game.Scene().Get<DiceAndCookTileLiveopsController>().Record()->DiceCount, 4);
}

TEST_F(DiceAndCookGameTest, WhoHasNoDiceIsLedToTheNextLevel)
{
    Begin(0);
    // A player who touches the event's button twice gets only one board.
    Event().ShowCurrentPopup("widget");
    // Both boards are requested before a frame runs. The second finds in OnPreShow that it isn't
    // the active one and dismisses itself; if it stayed, the check for a closed board further down
    // would fail.
    Event().ShowCurrentPopup("widget");
    game.RunFrames(150);
    ASSERT_TRUE(game.Click("dice_and_cook", "controls/roll"));
    ASSERT_TRUE(game.Click("dice_and_cook_not_enough_dices", "exit"));
    game.RunFrames(30);
    ASSERT_NE(game.FindPopup("dice_and_cook"), nullptr);
    ASSERT_TRUE(game.Click("dice_and_cook", "controls/roll"));
    ASSERT_TRUE(game.Click("dice_and_cook_not_enough_dices", "content/play"));
    game.RunFrames(60);
    EXPECT_EQ(game.FindPopup("dice_and_cook"), nullptr);
    EXPECT_NE(game.FindPopup("prelevel"), nullptr);
}

TEST_F(DiceAndCookGameTest, WhoHasNoDiceWhenTheTimeIsUpIsToldOfTheEnd)
{
    Begin(0);
    Event().ShowCurrentPopup("widget");
    game.RunFrames(150);
    // He puts the game aside while it tells him to win some in levels.
    ASSERT_TRUE(game.Click("dice_and_cook", "controls/roll"));
    ASSERT_TRUE(game.RunUntil([&] { return game.FindPopup("dice_and_cook_not_enough_dices") != nullptr; }));
    game.Run(std::chrono::hours(1));
    game.RunFrames(60);
    EXPECT_EQ(game.FindPopup("dice_and_cook_not_enough_dices"), nullptr);
    // The same button now takes another way: with no dice and the time up, the board shows the end
    // popup and closes, instead of sending the player to the levels.
    ASSERT_TRUE(game.Click("dice_and_cook", "controls/roll"));
    game.RunFrames(60);
    EXPECT_EQ(game.FindPopup("dice_and_cook"), nullptr);
    EXPECT_EQ(game.FindPopup("dice_and_cook_not_enough_dices"), nullptr);
    // The end rewards arrive when the popup has closed.
    const int coins = Coins();
    ASSERT_TRUE(game.Click("dice_and_cook_ended", "content/continue"));
    EXPECT_TRUE(game.RunUntil([&] { return Coins() == coins + 20; }));
}

TEST_F(DiceAndCookGameTest, ClosesAfterATurnWhenThePlayerHasGoneOnWithAnotherDevice)
{
    Begin(50);
    const int coins = Coins();
    Event().ShowCurrentPopup("widget");
    game.RunFrames(150);
    // The seed fixes the number thrown. The turn has to land on a token so that it completes the
    // first stage; the check that LastClaimedStage is 0 stops the test if it doesn't.
    Random::Seed(2);
    ASSERT_TRUE(game.Click("dice_and_cook", "controls/roll"));
    DiceAndCookLiveopsData newer = *game.Scene().Get<DiceAndCookTileLiveopsController>().Record();
    ASSERT_EQ(newer.LastClaimedStage, 0);
    // The higher SyncCount marks this record as the newer one. It arrives while the turn is still
    // being animated, yet the reward of that turn must appear and its 50 coins must be paid before
    // the board is gone.
    newer.SyncCount += 5;
    newer.DiceCount = 7;
    ASSERT_TRUE(Event().UpdateDataFromServer(ToJson(newer)));
    ASSERT_TRUE(game.RunUntil([&] { return game.FindPopup("reward") != nullptr; }));
    EXPECT_NE(game.FindPopup("dice_and_cook"), nullptr);
    EXPECT_TRUE(Finger(game).CloseAll());
    EXPECT_EQ(game.FindPopup("dice_and_cook"), nullptr);
    EXPECT_EQ(Coins(), coins + 50);
}

} // namespace
} // namespace game
