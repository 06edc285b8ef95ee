/*
 * Checks how bets are unlocked and chosen, and how they fall when energy is short. Both tests work
 * on a fresh TestPlayer and set the feature flags by hand.
 */
#include "economy/BetController.h"

#include "economy/FeatureManager.h"
#include "economy/PlayerInventoryModel.h"
#include "testing/TestPlayer.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(BetController, BetsMustBeUnlockedAndShown)
{
    TestPlayer player;
    BetController& bets = player.Get<BetController>();
    EXPECT_EQ(bets.NextBetValue(), 1);
    player.Get<FeatureManager>().BetX2Unlocked = true;
    // The feature flag alone isn't enough; the bet must be unlocked as well.
    EXPECT_EQ(bets.NextBetValue(), 1);
    bets.UnlockBetMultiplier(2);
    EXPECT_EQ(bets.NextBetValue(), 2);
    bets.SetCurrentMultiplier(2);
    EXPECT_EQ(bets.NextBetValue(), 1);
    // The setter limits the value to 3 but doesn't ask whether that bet is unlocked.
    bets.SetCurrentMultiplier(7);
    EXPECT_EQ(bets.CurrentMultiplier(), 3);
    EXPECT_EQ(bets.NextBetValue(), 1);
}

TEST(BetController, FallsToWhatTheEnergyAllows)
{
    // An energy of 25 is too little for a bet of 3 but enough for 2, and 15 leaves only 1. With no
    // energy at all the bet is still 1, never 0.
    const struct {
        int bet, energy, usable;
    } cases[] = {
        {3, 30, 3},
        {3, 25, 2},
        {3, 15, 1},
        {2, 0,  1},
        {1, 99, 1},
    };
    TestPlayer player;
    player.Get<FeatureManager>().BetX2Unlocked = player.Get<FeatureManager>().BetX3Unlocked = true;
    player.Get<BetController>().UnlockBetMultiplier(2);
    player.Get<BetController>().UnlockBetMultiplier(3);
    for (const auto& [bet, energy, usable] : cases) {
        player.Get<PlayerInventoryModel>().Energy.Set(energy, player.clock.Now() + std::chrono::minutes(1));
        player.Get<BetController>().SetCurrentMultiplier(bet);
        player.Get<BetController>().CheckIfCurrentBetUsableWithCurrentEnergy();
        EXPECT_EQ(player.Get<BetController>().CurrentMultiplier(), usable) << energy;
    }
}

} // namespace
} // namespace game
