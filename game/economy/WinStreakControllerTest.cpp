/*
 * Tests what a win pays and saves, and that a level left unfinished costs the streak. Both tests
 * set the saved streak first and then start the level, as the controller takes the streak over
 * only in OnLevelStart().
 */
#include "economy/WinStreakController.h"

#include "board/data/ItemId.h"
#include "board/level/LastPlayedLevelData.h"
#include "economy/CommonModel.h"
#include "economy/FeatureManager.h"
#include "economy/LevelStartData.h"
#include "testing/TestPlayer.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(WinStreakController, OnLevelWon)
{
    const struct {
        const char* name;
        bool unlocked;
        int streak, bet;
        int wonEnergy, newStreak;
    } cases[] = {
        {"not unlocked yet",             false, 0, 1, 0, 0},
        {"first win",                    true,  0, 1, 0, 1},
        {"one win before a full streak", true,  4, 3, 0, 5},
        {"full streak",                  true,  5, 1, 3, 5},
        {"full streak on a triple bet",  true,  5, 3, 9, 5},
    };

    // One player serves all cases, so each case sets every input anew.
    TestPlayer player;
    for (const auto& [name, unlocked, streak, bet, wonEnergy, newStreak] : cases) {
        SCOPED_TRACE(name);
        player.Get<FeatureManager>().WinStreakUnlocked = unlocked;
        player.Get<CommonModel>().SetCurrentWinStreak(streak);
        player.Get<LastPlayedLevelData>().CurrentBetMultiplier = bet;

        player.Get<WinStreakController>().OnLevelStart();
        player.Get<WinStreakController>().OnLevelWon();

        // Reaching the full streak pays nothing yet; only the next win does.
        EXPECT_EQ(player.Get<LastPlayedLevelData>().WonEnergyAmount, wonEnergy);
        EXPECT_EQ(player.Get<CommonModel>().CurrentWinStreak(), newStreak);
    }
}

TEST(WinStreakController, QuittingALevelLosesTheStreak)
{
    TestPlayer player;
    player.Get<CommonModel>().SetCurrentWinStreak(2);

    player.Get<WinStreakController>().OnLevelStart();
    // The order of the items is compared too.
    EXPECT_EQ(player.Get<LevelStartData>().WinStreakSpecialItems, (std::vector{ItemId::Rocket, ItemId::TNT}));

    player.Run();
    // No end of the level is signalled before the restart, so the 0 must come from OnLevelStart().
    player.Restart(TestPlayer::End::Killed);
    EXPECT_EQ(player.Get<CommonModel>().CurrentWinStreak(), 0);
}

} // namespace
} // namespace game
