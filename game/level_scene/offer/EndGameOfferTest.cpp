/*
 * Plays levels up to the end-game offer and checks coins, moves, level state and popups after the
 * player's answer. The tests spend all moves, click in the popup or wait for it, and let frames
 * run, because the effects take time to arrive. They cover the rising price, a killed game, a
 * player who quits, the losses told before giving up, and an event that ends while its tokens are
 * on show.
 */
#include "board/level/LastPlayedLevelData.h"
#include "board/level/LevelSignals.h"
#include "economy/CommonModel.h"
#include "economy/FeatureManager.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "level_scene/offer/ProgressLossView.h"
#include "specials/BoardItemInfo.h"
#include "testing/LevelSceneTest.h"

namespace game {
namespace {

constexpr const char *buy = "sheet/content/buy", *decline = "sheet/exit";

struct EndGameOfferTest : LevelSceneTest {
    int Coins() { return Get<PlayerInventoryModel>().Coin.Get(); }
};

TEST_F(EndGameOfferTest, SellsMoreEachTime)
{
    Play(12);
    int coins = 20000;
    // The six prices below add up to 19400, so 600 coins are left, too few for another offer at
    // 4900.
    Get<PlayerInventoryModel>().Coin.Set(coins);
    // The last offer is repeated.
    for (int price : {900, 1900, 2900, 3900, 4900, 4900}) {
        game.SpendAllMoves();
        Click("end_game_offer", buy);
        // The expected sum is lowered within the check: 19100 after the first purchase, 17200
        // after the second.
        EXPECT_EQ(Coins(), coins -= price);
        RunUntil([&] { return Status().MoveCount() == 5; });
        EXPECT_EQ(Status().State(), LevelState::Playing);
    }
    RunUntil([&] { return !InLevel<BoardItemInfo>().FindStrongestSpecialItems().empty(); });

    // The player lacks the coins for another one. The offer waits behind the shop.
    game.SpendAllMoves();
    Click("end_game_offer", buy);
    // Leaves the popup enough time to close, so that finding it open afterwards means something.
    game.RunFrames(60);
    EXPECT_NE(OpenPopup("end_game_offer"), nullptr);
    EXPECT_EQ(Coins(), coins);
    EXPECT_EQ(Get<LastPlayedLevelData>().UsedEgoCount, 6);
}

TEST_F(EndGameOfferTest, TakesItsPriceOnceWhenTheGameIsKilled)
{
    for (const bool isBought : {false, true}) {
        Play(12);
        Get<PlayerInventoryModel>().Coin.Set(3000);
        game.SpendAllMoves();
        RunUntil([&] { return OpenPopup("end_game_offer") != nullptr; });
        if (isBought)
            Click("end_game_offer", buy);
        // The game gets only two frames between the click and the kill. The coins seen after the
        // restart thus show what was saved by then: 3000 - 900 = 2100 with a purchase, 3000
        // without one.
        game.RunFrames(2);
        game.Restart(TestProcess::End::Killed);
        ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
        EXPECT_EQ(Coins(), isBought ? 2100 : 3000);
        game.Restart();
    }
}

TEST_F(EndGameOfferTest, SellsNothingToWhoHasLeft)
{
    Play(12);
    game.SpendAllMoves();
    // The quit has to come before the popup opens, or the first check below would fail.
    game.RunFrames(40);
    game.Scene().Signals().Fire(LevelLostSignal{LoseReason::Quit});
    // Checks after each frame, since a popup that opens and closes again would escape a single
    // check at the end.
    for (int i = 0; i < 200; ++i) {
        game.RunFrames(1);
        ASSERT_EQ(OpenPopup("end_game_offer"), nullptr);
    }
}

TEST_F(EndGameOfferTest, TellsWhatIsLostBeforeItIs)
{
    game.BeginAtLevel(12);
    WaitOnMap();
    // With no event begun, the losses are the streak and then the money, which makes two rounds of
    // the second popup. Both values are set before the level starts, as the streak that counts is
    // the one from before the level.
    Get<CommonModel>().SetCurrentWinStreak(2);
    Get<FeatureManager>().WinStreakUnlocked = true;
    StartLevel();
    game.SpendAllMoves();
    Click("end_game_offer", decline);
    // First the streak, then the money.
    for (int i = 0; i < 2; ++i) {
        // Declining the offer, or the first loss, must not end the level yet.
        EXPECT_EQ(Status().State(), LevelState::Playing);
        Click("end_game_progress_lost", decline);
        game.RunFrames(30);
    }
    EXPECT_EQ(Status().State(), LevelState::Lost);
    EXPECT_EQ(Get<CommonModel>().CurrentWinStreak(), 0);
}

// The player puts the game aside when he is told that he would lose a candle.
TEST_F(EndGameOfferTest, SellsNoTokensOfAnEventThatIsOver)
{
    game.BeginAtLevel(12);
    WaitOnMap();
    ASSERT_TRUE(game.BeginCakeEvent());
    StartLevel();
    game.SpendAllMoves();
    Click("end_game_offer", decline);
    RunUntil([&] { return OpenPopup("end_game_progress_lost") != nullptr; });
    // Looks the thing up anew on each call, because the loss changes while the popup stays open.
    const auto shown = [&] {
        return OpenPopup("end_game_progress_lost")->object().FindBelow<LostThing>()->object().Name();
    };
    EXPECT_EQ(shown(), "token1");
    // The event is over after this hour, so the money is the only loss that remains.
    game.Run(std::chrono::hours(1));
    game.RunFrames(2);
    EXPECT_EQ(shown(), "money");
}

} // namespace
} // namespace game
