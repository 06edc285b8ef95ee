/*
 * Plays through rank-ups with a test player and checks that rewards, features, freebies and energy
 * come out right whether the rank-up is shown, skipped or cut off by a kill. The tests grant XP
 * directly instead of winning levels, and ShowRankUps() stands in for the map. The last test feeds
 * faulty files to ChefsJourneyData and compares the error texts.
 */
#include "economy/ChefsJourneyManager.h"

#include "board/data/ItemId.h"
#include "economy/FeatureManager.h"
#include "economy/Freebies.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/RewardManager.h"
#include "testing/TestPlayer.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using End = TestPlayer::End;

// Has ranks at 1, 5, 10 and 20 XP, on whose numbers the expectations below depend. The player
// starts with 1 XP, so a grant of 4 reaches the second rank and a grant of 9 the third.
struct Player : TestPlayer {
    Player()
        : TestPlayer(R"([
              {"XP": 1},
              {"XP": 5, "FeatureUnlocks": ["butcher_unlock"], "Rewards": [{"reward_type": "coin", "amount": 100}]},
              {"XP": 10, "FeatureUnlocks": ["energy_cap_20", "charge_3", "money_inc_10"],
               "Rewards": [{"reward_type": "urkt", "amount": 30}]},
              {"XP": 20, "FeatureUnlocks": ["energy_cap_20", "bet_unlock_x2"]}
          ])")
    {
    }

    PlayerInventoryModel& Inventory() { return Get<PlayerInventoryModel>(); }
    ChefsJourneyManager& Journey() { return Get<ChefsJourneyManager>(); }

    // Claims rank-ups as the map does.
    void ShowRankUps()
    {
        for (const ChefsJourneyRankUpSignal& rankUp : Journey().TakeRankUps())
            Get<RewardManager>().ClaimRewards(rankUp.NewMilestone.Rewards);
        // Called once after the rewards of all waiting rank-ups, however many there are.
        Journey().FinishRankUp();
    }
};

// Claims the XP and the reward in different orders, or not at all before a kill. Each way must
// lead to the same state: 2000 coins at the start and 100 from the rank make 2100.
TEST(ChefsJourneyManager, PaysARankOnce)
{
    const struct {
        const char* name;
        void (*win)(Player& player);
    } cases[] = {
        {"seen after the level",
         [](Player& player) {
             player.Inventory().XP.Increment(4, Grant::Unclaimed);
             // The 100 coins are already granted but unclaimed, so the claimed amount doesn't show
             // them yet. The current rank follows the claimed XP and stays at 1 as well.
             EXPECT_EQ(player.Inventory().Coin.GetClaimedAmount(), 2000);
             EXPECT_EQ(player.Journey().GetCurrentMilestoneData().XP, 1);
             player.Inventory().XP.Claim(4);
             player.ShowRankUps();
         }},
        {"rewards first",
         [](Player& player) {
             player.Inventory().XP.Increment(4, Grant::Unclaimed);
             player.ShowRankUps();
             player.Inventory().XP.Claim(4);
         }},
        {"never seen",
         [](Player& player) {
             player.Inventory().XP.Increment(4);
             player.Get<RewardManager>().ClaimRest();
             // Claiming the rest of the rewards doesn't empty the queue. ShowRankUps() then goes
             // over the same reward again, and the coins must still end at 2100.
             EXPECT_TRUE(player.Journey().HasRankUps());
             player.ShowRankUps();
         }},
        {"killed before",
         [](Player& player) {
             player.Inventory().XP.Increment(4, Grant::Unclaimed);
             player.Run();
             // Nobody claims anything here. Only the full amounts are saved, not how much of them
             // is unclaimed, so after the restart everything counts as claimed.
             player.Restart(End::Killed);
         }},
    };
    for (const auto& [name, win] : cases) {
        SCOPED_TRACE(name);
        Player player;
        win(player);
        EXPECT_EQ(player.Inventory().Coin.GetClaimedAmount(), 2100);
        EXPECT_EQ(player.Journey().GetCurrentMilestoneData().XP, 5);
        EXPECT_TRUE(player.Get<FeatureManager>().ButcherUnlocked);
        EXPECT_TRUE(player.Get<Freebies>().IsBoosterFree(ItemId::Hammer));
        EXPECT_FALSE(player.Get<Freebies>().IsBoosterFree(ItemId::Cutter));
        // Leads to 6 XP, which is still the rank at 5. The change is examined again, but must
        // neither queue a rank-up nor pay coins.
        player.Inventory().XP.Increment(1);
        EXPECT_TRUE(player.Journey().TakeRankUps().empty());
        EXPECT_EQ(player.Inventory().Coin.Get(), 2100);
    }
}

TEST(ChefsJourneyManager, FillsTheEnergyWithAHigherCap)
{
    // The cap rises from 100 to 120. Energy of 90 or 110 is below the new cap and is filled up to
    // it; 130 is already above it and gains the 20 by which the cap grew.
    const struct {
        int before, after;
    } cases[] = {
        {90,  120},
        {110, 120},
        {130, 150},
    };
    for (const bool isKilled : {false, true})
        for (const auto& [before, after] : cases) {
            SCOPED_TRACE(fmt::format("{}{}", before, isKilled ? ", killed before it is shown" : ""));
            Player player;
            EnergyInventoryItem& energy = player.Inventory().Energy;
            // The player starts with 100 energy. Spending 10 leaves 90, and the increment adds
            // what is missing to `before`, for example 40 for 130.
            energy.Spend(10);
            energy.Increment(before - 90);
            player.Inventory().XP.Increment(9, Grant::Unclaimed);
            // The feature is unlocked at once, but the energy the player sees must not move until
            // the rank-up is finished.
            EXPECT_EQ(energy.EnergyCount(), before);
            EXPECT_EQ(player.Get<FeatureManager>().EnergyCap, 120);
            player.Run();
            if (isKilled)
                player.Restart(End::Killed, std::chrono::hours(24));
            else
                player.ShowRankUps();

            // Fetched again instead of using `energy`, which was taken before a possible
            // Restart().
            EnergyInventoryItem& filled = player.Inventory().Energy;
            EXPECT_EQ(filled.EnergyCount(), after);
            // Leaves 50, which is below the cap, so that energy comes back. With "charge_3" one
            // unit takes 3 minutes, so 6 minutes bring 2 and make 52.
            filled.Spend(after - 50);
            player.Run(std::chrono::minutes(6));
            EXPECT_EQ(filled.EnergyCount(), 52);
            player.Restart();
            EXPECT_EQ(player.Inventory().Energy.EnergyCount(), 52);
            EXPECT_EQ(player.Inventory().Energy.EnergyCap(), 120);
        }
}

TEST(ChefsJourneyManager, KeepsRankUpsUntilTheyAreSeen)
{
    Player player;
    // Makes 200 energy, well above the cap. The two grants of XP then lead to 10 and to 20, and
    // each of these ranks raises the cap by 20, hence the 240 below.
    player.Inventory().Energy.Increment(100);
    player.Inventory().XP.Increment(9, Grant::Unclaimed);
    player.Inventory().XP.Increment(10, Grant::Unclaimed);
    EXPECT_FLOAT_EQ(player.Get<FeatureManager>().MoneyMultiplier(), 1.1f);
    EXPECT_TRUE(player.Get<Freebies>().FreeBet2XPlay());
    player.ShowRankUps();
    EXPECT_EQ(player.Inventory().Energy.EnergyCount(), 240);
    EXPECT_TRUE(player.Inventory().PreLevelBooster(ItemId::Rocket).IsUnlimited());
    // The rank at 5 XP was jumped over. Its feature is only unlocked at the next start.
    EXPECT_FALSE(player.Get<FeatureManager>().ButcherUnlocked);
    // At the start the features of all milestones up to the player's 20 XP are unlocked, not just
    // those of the highest.
    player.Restart();
    EXPECT_TRUE(player.Get<FeatureManager>().ButcherUnlocked);
}

TEST(ChefsJourneyManager, TellsTheWayToTheNextRank)
{
    Player player;
    // At 3 XP the player has done 2 of the 4 XP between 1 and 5. At 0 XP he is below the first
    // rank, and from 20 on there is no next one; both give 0.
    const struct {
        int xp;
        float percent;
    } cases[] = {
        {0,  0.0f},
        {1,  0.0f},
        {3,  0.5f},
        {15, 0.5f},
        {20, 0.0f},
        {99, 0.0f},
    };
    for (const auto& [xp, percent] : cases)
        EXPECT_FLOAT_EQ(player.Journey().GetXPPercentForNextMilestone(xp), percent) << xp;
    EXPECT_EQ(player.Journey().Data().GetXPOfFeature("charge_3"), 10);
    EXPECT_EQ(player.Journey().Data().GetXPOfFeature("monk_unlock"), std::nullopt);
}

// Each file breaks one rule, and the message must contain the given part. The last one already
// fails while the JSON is read, so its message names the place in the file.
TEST(ChefsJourneyData, RefusesWhatWouldNotPay)
{
    const struct {
        const char *content, *problem;
    } cases[] = {
        {"[]",                                                                        "everybody has a rank"       },
        {R"([{"XP": 2}])",                                                            "everybody has a rank"       },
        {R"([{"XP": 1, "FeatureUnlocks": ["bet_unlock_x3"]}, {"XP": 4}, {"XP": 6}])", "can be jumped over"         },
        {R"([{"XP": 1, "FeatureUnlocks": ["energy_cap_"]}])",                         "no feature 'energy_cap_'"   },
        {R"([{"XP": 1, "FeatureUnlocks": ["charge_3", "charge_3"]}])",                "no faster"                  },
        {R"([{"XP": 1, "Rewards": [{"reward_type": "xp", "amount": 1}]}])",           "pays what no milestone"     },
        {R"([{"XP": 1, "Rewards": [{"reward_type": "offer"}]}])",                     "pays what no milestone"     },
        {R"([{"XP": 1, "Rewards": [{"reward_type": "tart", "amount": 1}]}])",         "[0].Rewards[0]: there is no"},
    };
    for (const auto& [content, problem] : cases)
        try {
            const ChefsJourneyData data({.Key = "journey", .Content = content});
            // Reached only if the constructor accepts the faulty file.
            ADD_FAILURE() << content;
        } catch (const std::runtime_error& error) {
            EXPECT_NE(std::string_view(error.what()).find(problem), std::string_view::npos) << error.what();
        }
}

} // namespace
} // namespace game
