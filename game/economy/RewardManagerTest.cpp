/*
 * Tests how rewards are given, claimed, reported and converted to and from JSON. The first test
 * passes each type through an unclaimed grant and its claim, and compares the whole inventory
 * after both steps. The second collects the gift signals in a text, and the last runs a table of
 * good and bad JSON.
 */
#include "economy/RewardManager.h"

#include "economy/PlayerInventoryModel.h"
#include "engine/container/SignalBus.h"
#include "testing/TestPlayer.h"

#include <gtest/gtest.h>

namespace game {
namespace {

// Gathers the signals in one string, so a single comparison checks their number, order, size and
// source.
struct Gifts {
    std::string Text;

    void OnGift(const AnalyticsGiftClaimSignal& gift)
    {
        Text += fmt::format("{} from {}, ", gift.Rewards.size(), gift.GiftType);
    }
};

// `owned` lists the claimed amounts in the order of RewardTypes, so each type raises the one at its index.
TEST(RewardManager, GivesEachRewardToItsItem)
{
    TestPlayer player;
    auto& inventory = player.Get<PlayerInventoryModel>();
    // Reads the inventory anew at each call. The indices match the types only while the booster
    // ids are listed in the enum's order: each pre-level booster adds its count and then its
    // minutes, so Helibomb fills 4 and 5.
    const auto owned = [&] {
        std::vector<int> amounts{inventory.Money.GetClaimedAmount(), inventory.Coin.GetClaimedAmount(),
                                 inventory.XP.GetClaimedAmount(), inventory.Energy.EnergyCount()};
        for (const int id : PlayerInventoryModel::PreLevelBoosterIds) {
            UnlimitedInventoryItem& booster = inventory.PreLevelBooster(id);
            amounts.push_back(booster.GetClaimedAmount());
            const Ticks time = booster.UnlimitedTime.RemainingTime();
            // Rounded, because some of the time may have run off since the grant: slightly less
            // than 10 minutes still counts as 10.
            amounts.push_back(static_cast<int>(std::chrono::round<std::chrono::minutes>(time).count()));
        }
        for (const int id : PlayerInventoryModel::InGameBoosterIds)
            amounts.push_back(inventory.InGameBooster(id).GetClaimedAmount());
        return amounts;
    };

    // Starts from what a new player owns, which isn't nothing.
    std::vector<int> expected = owned();
    for (int type = 0; type <= static_cast<int>(RewardTypes::LiveopsMultiplier); ++type) {
        SCOPED_TRACE(type);
        // The amount differs from type to type, 6 for Coin and 7 for XP, so a reward that lands in
        // a wrong item can't pass for the right one.
        const Reward reward{.Type = static_cast<RewardTypes>(type), .Amount = type + 5};
        player.Get<RewardManager>().GiveReward(reward, "", Grant::Unclaimed);
        // An unclaimed grant mustn't show in the claimed amounts yet.
        EXPECT_EQ(owned(), expected);
        player.Get<RewardManager>().ClaimReward(reward);
        // Types past the end of the list have no item, and giving or claiming them must leave all
        // amounts as they were.
        if (type < static_cast<int>(expected.size()))
            expected[static_cast<std::size_t>(type)] += type + 5;
        EXPECT_EQ(owned(), expected);
    }
}

TEST(RewardManager, ReportsGifts)
{
    TestPlayer player;
    Gifts gifts;
    player.Bus().Subscribe(&gifts, &Gifts::OnGift);
    const Reward coins{.Type = RewardTypes::Coin, .Amount = 50};
    // Is given but not reported, so it is missing from the text below and counts in the coins.
    player.Get<RewardManager>().GiveReward(coins, "LevelEnd", Grant::Claimed);
    player.Get<RewardManager>().GiveReward(coins, "TileUnlock", Grant::Claimed);
    player.Get<RewardManager>().GiveRewards({coins, coins}, "EpisodeComplete", Grant::Claimed);
    EXPECT_EQ(gifts.Text, "1 from TileUnlock, 2 from EpisodeComplete, ");
    // The player starts with 2000, and four rewards of 50 were added.
    EXPECT_EQ(player.Get<PlayerInventoryModel>().Coin.Get(), 2200);
}

TEST(Reward, Json)
{
    // A case without a reward must be refused. The numbers 24 and -1 lie just outside the range of
    // types, and 1e300 doesn't fit an int.
    const struct {
        const char* json;
        std::optional<Reward> reward;
    } cases[] = {
        {R"({"reward_type": 1, "amount": 250})",             Reward{RewardTypes::Coin, 250}             },
        {R"({"amount": 30, "reward_type": "udb"})",          Reward{RewardTypes::UnlimitedDiscoball, 30}},
        {R"({"reward_type": 19, "amount": "starter_pack"})", Reward{RewardTypes::LimitedTimeOffer, 0}   },
        {R"({"reward_type": 24, "amount": 1})",              std::nullopt                               },
        {R"({"reward_type": -1, "amount": 1})",              std::nullopt                               },
        {R"({"reward_type": 1, "amount": -1})",              std::nullopt                               },
        {R"({"reward_type": 1, "amount": 1e300})",           std::nullopt                               },
        {R"({"amount": 1})",                                 std::nullopt                               },
        {"5",                                                std::nullopt                               },
    };
    for (const auto& [json, expected] : cases) {
        const auto reward = FromJson<Reward>(json);
        ASSERT_EQ(static_cast<bool>(reward), expected.has_value()) << json << reward.Error();
        if (expected)
            EXPECT_EQ(*reward, *expected) << json;
    }
    // The type is written as its number, although names can be read too.
    EXPECT_EQ(ToJson(Reward{RewardTypes::Coin, 250}), R"({"reward_type":1,"amount":250})");

    // The second Coin replaces the first, and the unlimited rocket is reported apart under the
    // plain booster's name.
    const RewardReport report = GetJson({
        {RewardTypes::Coin,            100},
        {RewardTypes::Coin,            200},
        {RewardTypes::UnlimitedRocket, 60 },
    });
    EXPECT_EQ(report.Limited, R"({"coin":200})");
    EXPECT_EQ(report.Unlimited, R"({"rkt":60})");
}

} // namespace
} // namespace game
