/*
 * Tests the inventory through a whole test player instead of isolated classes. Each test makes its
 * own player, acts on his items, and lets time pass with Run while the game is on or with Restart
 * while it is closed. Then it compares amounts, signals or the inventory version. The expected
 * numbers build on a new player's 2000 coins, one of each booster and 100 energy, which is also
 * the cap. Spent energy comes back at one point in four minutes.
 */
#include "economy/PlayerInventoryModel.h"

#include "app/persistence/DatabaseManager.h"
#include "app/persistence/Prefs.h"
#include "app/time/AwaitAndTimersStopper.h"
#include "app/time/DateProvider.h"
#include "board/data/ItemId.h"
#include "economy/BetController.h"
#include "economy/CappedInventoryItem.h"
#include "economy/CommonModel.h"
#include "economy/Freebies.h"
#include "economy/InventoryVersion.h"
#include "economy/RewardManager.h"
#include "engine/container/SignalBus.h"
#include "testing/TestPlayer.h"

#include <gtest/gtest.h>
#include <random>

namespace game {
namespace {

using End = TestPlayer::End;
using namespace std::chrono;

// Each accessor asks the container anew, so a test that restarts the game doesn't go on with an
// item from before.
struct OwningPlayer : TestPlayer {
    PlayerInventoryModel& Inventory() { return Get<PlayerInventoryModel>(); }
    EnergyInventoryItem& Energy() { return Inventory().Energy; }
    UnlimitedInventoryItem& Rockets() { return Inventory().PreLevelBooster(ItemId::Rocket); }
    // The minutes for which rockets are still unlimited, rounded up.
    auto MinutesLeft() { return ceil<minutes>(Rockets().UnlimitedTime.RemainingTime()).count(); }
};

// Writes down what the signals say.
struct Heard {
    std::string Text;

    void OnCoins(const CoinChangedSignal& change)
    {
        Text +=
            fmt::format("{} to {}{}, ", change.OldValue, change.NewValue, change.Claimed ? "" : " unclaimed");
    }
    void OnRocketsEnded(const PreLevelBoosterLimitedTimeDeactivatedSignal& signal)
    {
        Text += fmt::format("{} ended, ", signal.ItemId);
    }
    // Empties the text as well, so each check sees only the signals since the last one.
    std::string Take() { return std::exchange(Text, {}); }
};

TEST(PlayerInventoryModel, BeginsWithAGift)
{
    OwningPlayer player;
    const PlayerInventoryModel& inventory = player.Inventory();
    EXPECT_EQ(inventory.Coin.Get(), 2000);
    EXPECT_EQ(inventory.Money.Get(), 0);
    EXPECT_EQ(inventory.XP.Get(), 1);
    EXPECT_EQ(inventory.Energy.EnergyCount(), 100);
    for (const int id : PlayerInventoryModel::PreLevelBoosterIds)
        EXPECT_EQ(player.Inventory().PreLevelBooster(id).GetAmount(), 1);
    for (const int id : PlayerInventoryModel::InGameBoosterIds)
        EXPECT_EQ(player.Inventory().InGameBooster(id).Get(), 1);
    // A rocket is a pre-level booster. Its id isn't among InGameBoosterIds, so the lookup finds
    // nothing and Require throws.
    EXPECT_THROW(player.Inventory().InGameBooster(ItemId::Rocket), std::invalid_argument);
    // Initialize ends by putting back the version that it read, so a mere start leaves a new game
    // at 0.
    EXPECT_EQ(player.Get<InventoryVersion>().Get(), 0);
    EXPECT_EQ(player.Get<CommonModel>().CurrentLevelIndex(), 1);
    EXPECT_EQ(player.Get<CommonModel>().CurrentEpisode(), "ep01_ny");
}

TEST(PlayerInventoryModel, ShowsAndSpendsOnlyWhatIsClaimed)
{
    OwningPlayer player;
    Heard heard;
    player.Bus().Subscribe(&heard, &Heard::OnCoins);
    CountableInventoryItem& coins = player.Inventory().Coin;

    coins.Increment(50, Grant::Unclaimed);
    EXPECT_EQ(heard.Take(), "2000 to 2050 unclaimed, ");
    // 2050 coins are owned, but only the 2000 claimed ones can be spent, so one is missing for a
    // price of 2001.
    EXPECT_FALSE(coins.HaveEnough(2001));
    EXPECT_EQ(coins.GetNeededAmount(2001), 1);
    // Takes the 2000 claimed coins and stops there. The 50 unclaimed ones stay, which is why the
    // signal says 0 while Get says 50.
    coins.Decrement(5000);
    EXPECT_EQ(heard.Take(), "2000 to 0, ");
    EXPECT_EQ(coins.Get(), 50);

    // One more than there is to claim: this logs an error and changes nothing, not even a part is
    // claimed.
    coins.Claim(51);
    EXPECT_EQ(heard.Take(), "");
    EXPECT_NE(player.log.Take().find("Amount to be claimed"), std::string::npos);
    coins.Claim(50);
    EXPECT_EQ(heard.Take(), "0 to 50, ");
    // A grant, a payment, a refused claim and a claim lie behind this, so not every call raises
    // the version.
    EXPECT_EQ(player.Get<InventoryVersion>().Get(), 2);

    EXPECT_THROW(coins.Increment(-1), std::invalid_argument);
    EXPECT_THROW(coins.Set(-1), std::invalid_argument);
    // 50 coins plus the greatest int would overflow. The sum has to stop at MostAmount.
    coins.Increment(std::numeric_limits<int>::max());
    EXPECT_EQ(coins.Get(), CountableInventoryItem::MostAmount);
}

// 500 random grants, claims, payments and restarts. After each one the inventory must match a simple count.
TEST(PlayerInventoryModel, NeitherLosesNorDoublesAnything)
{
    // The fixed seed gives the same steps in each run, so a failure can be repeated.
    std::mt19937 random(7);
    const auto upTo = [&](int most) { return static_cast<int>(random() % static_cast<unsigned>(most + 1)); };
    OwningPlayer player;
    // The first count of each pair includes the unclaimed part. The claimed amount is therefore
    // the difference of the two.
    int coins = 2000, unclaimedCoins = 0;
    int rockets = 1, unclaimedRockets = 0;
    for (int step = 0; step < 500; ++step) {
        const int amount = upTo(40);
        switch (upTo(7)) {
        case 0:
            player.Inventory().Coin.Increment(amount);
            coins += amount;
            break;
        case 1:
            player.Inventory().Coin.Increment(amount, Grant::Unclaimed);
            coins += amount;
            unclaimedCoins += amount;
            break;
        case 2:
            // A claim that is too large would only log an error, so it is left out here.
            if (amount <= unclaimedCoins) {
                player.Inventory().Coin.Claim(amount);
                unclaimedCoins -= amount;
            }
            break;
        case 3:
            player.Inventory().Coin.Decrement(amount);
            // Payments stop at the claimed coins. With 30 coins, 10 of them unclaimed, a payment
            // of 40 takes 20 and leaves 10.
            coins -= std::min(amount, coins - unclaimedCoins);
            break;
        case 4:
            player.Rockets().Increment(amount, Grant::Unclaimed);
            rockets += amount;
            unclaimedRockets += amount;
            break;
        case 5:
            player.Rockets().Claim(unclaimedRockets);
            unclaimedRockets = 0;
            break;
        case 6:
            // Time alone must not change any of the counted amounts.
            player.Run(minutes(amount));
            break;
        default:
            player.Run();
            player.Restart(upTo(1) == 0 ? End::Quit : End::Killed, minutes(amount));
            // The next start claims all that was left over. The totals stay as they are, and only
            // the unclaimed parts drop to zero.
            unclaimedCoins = unclaimedRockets = 0;
        }
        ASSERT_EQ(player.Inventory().Coin.Get(), coins) << step;
        ASSERT_EQ(player.Inventory().Coin.GetClaimedAmount(), coins - unclaimedCoins) << step;
        ASSERT_EQ(player.Rockets().GetAmount(), rockets) << step;
        ASSERT_EQ(player.Rockets().GetClaimedAmount(), rockets - unclaimedRockets) << step;
    }
}

TEST(PlayerInventoryModel, RepairsSavesThatNobodyCanHave)
{
    // The values are written past the inventory, straight into the prefs. They take effect only at
    // the restart, when the items load them.
    OwningPlayer player;
    player.Get<UserPrefs>().SetInt("Coin", -5);
    player.Get<UserPrefs>().SetInt("Money", std::numeric_limits<int>::max());
    player.Get<UserPrefs>().SetInt("CurrentWinStreakKey", 99);
    player.Get<UserPrefs>().SetInt("CurrentLevelIndex", -1);
    player.Restart();
    EXPECT_EQ(player.Inventory().Coin.Get(), 0);
    // Without a limit on the loaded amount, one more would overflow the int.
    player.Inventory().Money.Increment(1);
    EXPECT_EQ(player.Inventory().Money.Get(), CountableInventoryItem::MostAmount);
    EXPECT_EQ(player.Get<CommonModel>().CurrentWinStreak(), 5);
    EXPECT_EQ(player.Get<CommonModel>().CurrentLevelIndex(), 1);
}

TEST(PlayerInventoryModel, LeavesNothingInANewProgress)
{
    OwningPlayer player;
    player.Energy().Spend(50);
    // Has to come before the database is replaced. Otherwise the repeated OnSecond could go on
    // during the 30 minutes and write energy of the old progress into the new one.
    player.Get<AwaitAndTimersStopper>().StopAll(player.Get<Container>());
    player.Get<DatabaseManager>().RecreateUserDb();
    player.Run(minutes(30));
    player.LoadSceneAnew();
    EXPECT_EQ(player.Energy().EnergyCount(), 100);
    EXPECT_EQ(player.Get<InventoryVersion>().Get(), 0);
}

TEST(EnergyInventoryItem, ComesBack)
{
    const struct {
        const char* name;
        int spent;
        Ticks played, closed;
        int energy;
        seconds untilNext;
    } cases[] = {
        {"nothing spent",        0,  minutes(9),  hours(9),    100, seconds(0)  },
        {"just spent",           10, minutes(0),  minutes(0),  90,  seconds(240)},
        {"while playing",        10, minutes(9),  minutes(0),  92,  seconds(180)},
        {"while closed",         10, minutes(3),  minutes(10), 93,  seconds(180)},
        {"no more than the cap", 50, minutes(30), hours(24),   100, seconds(0)  },
    };
    // At four minutes a point, 9 minutes of play give back 2 points and leave 1 minute towards the
    // next, so 180 seconds remain. In the closed case the 3 minutes played count too: 13 minutes
    // make 3 points and again leave 180 seconds.
    for (const auto& [name, spent, played, closed, energy, untilNext] : cases) {
        SCOPED_TRACE(name);
        OwningPlayer player;
        player.Energy().Spend(spent);
        player.Run(played);
        // A restart with no time away is skipped, so the first group of rows with closed at 0
        // tests play alone.
        if (closed > Ticks(0))
            player.Restart(End::Killed, closed);
        EXPECT_EQ(player.Energy().EnergyCount(), energy);
        EXPECT_EQ(round<seconds>(player.Energy().GetRefillTime() - player.Get<DateProvider>().Now()),
                  untilNext);
        // Only what the player does tells which of his devices is ahead.
        EXPECT_EQ(player.Get<InventoryVersion>().Get(), 1);
    }
}

TEST(EnergyInventoryItem, WaitsWhileThereIsMoreThanTheCap)
{
    OwningPlayer player;
    player.Energy().Spend(5);
    player.Energy().Increment(30, Grant::Unclaimed);
    player.Run(minutes(4));
    // 95 are left after spending and one has come back. The 30 unclaimed ones don't show in the
    // count and don't stop the refill.
    EXPECT_EQ(player.Energy().EnergyCount(), 96);
    player.Energy().Claim(30);
    player.Run(hours(5));
    EXPECT_EQ(player.Energy().EnergyCount(), 126);
    // Returns false and takes nothing away, since 126 is above the cap already.
    EXPECT_FALSE(player.Energy().SetFull());

    // Energy is spent whole or not at all, unlike coins, where a payment that is too high takes
    // what there is.
    player.Energy().Spend(127);
    EXPECT_EQ(player.Energy().EnergyCount(), 126);
    player.Energy().Spend(30);
    // The five hours above the cap count for nothing. The wait begins when spending brings the
    // energy below 100, so after 3 minutes there is still no new point.
    player.Run(minutes(3));
    EXPECT_EQ(player.Energy().EnergyCount(), 96);
    player.Run(minutes(1));
    EXPECT_EQ(player.Energy().EnergyCount(), 97);
    EXPECT_TRUE(player.Energy().SetFull());
    EXPECT_EQ(player.Energy().EnergyCount(), 100);
}

// Energy that is granted unclaimed never restarts the refill timer.
TEST(EnergyInventoryItem, OnlyAnOpenGiftLetsTheNextOneWaitAnew)
{
    OwningPlayer player;
    player.Energy().Spend(50);
    player.Run(minutes(3));
    const Reward energy{.Type = RewardTypes::Energy, .Amount = 5};
    player.Get<RewardManager>().GiveReward(energy, "", Grant::Unclaimed);
    player.Get<RewardManager>().ClaimReward(energy);
    // 3 minutes before the gift and 1 after it make a full wait: 50 + 5 + 1 = 56.
    player.Run(minutes(1));
    EXPECT_EQ(player.Energy().EnergyCount(), 56);

    player.Run(minutes(3));
    player.Get<RewardManager>().GiveReward(energy, "", Grant::Claimed);
    // Had the wait gone on, its fourth minute would lie in here and the count would be 62. The
    // claimed gift started it anew, so the point comes a minute later.
    player.Run(minutes(3));
    EXPECT_EQ(player.Energy().EnergyCount(), 61);
    player.Run(minutes(1));
    EXPECT_EQ(player.Energy().EnergyCount(), 62);
}

TEST(CappedInventoryItem, TakesWhatFits)
{
    TestPlayer player;
    Container& scene = player.AddScene();
    struct Stamps {
        CappedInventoryItem Item;
    };
    CappedInventoryItem& stamps = scene.Create<Stamps>().Item;
    std::string heard;
    const auto note = [&heard](const AmountChange& change) {
        heard += fmt::format("{} to {}, ", change.OldValue, change.NewValue);
    };
    // Begins with 3 stamps and a cap of 10. Both the stamps and the cap report to the same text.
    stamps.Initialize("Stamps", 3, 10, note, note);

    EXPECT_EQ(stamps.Increment(5), 0);
    EXPECT_EQ(stamps.GetExcess(5), 3);
    // Increment returns what didn't fit. There are 8 stamps, so 2 of the 5 are taken as unclaimed
    // and 3 come back.
    EXPECT_EQ(stamps.Increment(5, Grant::Unclaimed), 3);
    EXPECT_EQ(stamps.Get(), 10);
    EXPECT_EQ(stamps.GetClaimedAmount(), 8);

    // A cap that isn't claimed makes no room, and a lower one takes nothing away.
    stamps.Cap.Increment(5, Grant::Unclaimed);
    EXPECT_EQ(stamps.Increment(1), 1);
    stamps.Cap.Claim(5);
    // The cap is now 15 and 10 stamps are owned, 2 of them unclaimed. So 5 fit and 4 come back.
    EXPECT_EQ(stamps.Increment(9), 4);
    stamps.Cap.Set(2);
    EXPECT_EQ(stamps.Increment(1), 1);
    EXPECT_EQ(stamps.Get(), 15);
    // The 10 to 15 entries come from the cap, first granted and then claimed. An Increment that
    // adds nothing still reports, as in 8 to 8, while setting the cap to 2 leaves no entry.
    EXPECT_EQ(heard, "3 to 8, 8 to 10, 10 to 15, 8 to 8, 10 to 15, 8 to 13, 13 to 13, ");
}

TEST(Freebies, WaitWhileTheBoosterIsUnlimited)
{
    OwningPlayer player;
    auto& freebies = player.Get<Freebies>();
    EXPECT_FALSE(freebies.ConsumeFreePreLevel(ItemId::Rocket));
    freebies.SetBoosterFree(ItemId::Rocket, true);
    player.Rockets().UnlimitedTime.Increment(10);
    // The free rocket isn't used up by this refused attempt: it is still there once the 10 minutes
    // are over.
    EXPECT_FALSE(freebies.ConsumeFreePreLevel(ItemId::Rocket));
    player.Run(minutes(11));
    EXPECT_TRUE(freebies.ConsumeFreePreLevel(ItemId::Rocket));
    EXPECT_FALSE(freebies.ConsumeFreePreLevel(ItemId::Rocket));
}

TEST(UnlimitedInventoryItem, GivesTheWholeTimeOnce)
{
    OwningPlayer player;
    Heard heard;
    player.Bus().Subscribe(&heard, &Heard::OnRocketsEnded);
    LimitedTimeInventoryItem& time = player.Rockets().UnlimitedTime;

    time.Increment(30, Grant::Unclaimed);
    player.Run(minutes(10));
    EXPECT_FALSE(player.Rockets().IsUnlimited());
    time.Claim(30);
    EXPECT_EQ(player.MinutesLeft(), 30);
    // Costs nothing while the time runs, so the one rocket stays.
    player.Rockets().Decrement(1);
    EXPECT_EQ(player.Rockets().GetAmount(), 1);

    // Claimed after the running time has ended.
    player.Run(minutes(25));
    time.Increment(30, Grant::Unclaimed);
    EXPECT_EQ(heard.Take(), "");
    player.Run(minutes(10));
    // The 5 minutes that were left ran out, and the unclaimed 30 didn't prolong them. 22 is the id
    // of the rocket here.
    EXPECT_EQ(heard.Take(), "22 ended, ");
    time.Claim(30);
    EXPECT_EQ(player.MinutesLeft(), 30);
    // Nothing is left to claim, so this adds no second half hour. Only the 15 minutes below count,
    // which makes 45.
    time.Claim(30);
    time.Increment(15);
    EXPECT_EQ(player.MinutesLeft(), 45);

    // Never claimed: it begins with the next start.
    time.Increment(60, Grant::Unclaimed);
    player.Run();
    player.Restart(End::Killed, hours(8));
    // The 45 running minutes ended during the 8 hours. The 60 count from the start, not from the
    // old end.
    EXPECT_EQ(player.MinutesLeft(), 60);
    player.Restart(End::Quit, minutes(20));
    EXPECT_EQ(player.MinutesLeft(), 40);
    player.Rockets().UnlimitedTime.Deactivate();
    player.Rockets().Decrement(1);
    EXPECT_EQ(player.Rockets().GetAmount(), 0);
}

TEST(PlayerInventoryModel, LevelsCostEnergyByTheBet)
{
    OwningPlayer player;
    player.Get<BetController>().SetCurrentMultiplier(3);
    player.Inventory().LevelStarted();
    // A bet of 3 costs 3 * 10 energy.
    EXPECT_EQ(player.Energy().EnergyCount(), 70);
    player.Inventory().GiveEnergyBack(3);
    EXPECT_EQ(player.Energy().EnergyCount(), 100);

    player.Energy().Spend(100);
    player.Get<BetController>().SetCurrentMultiplier(2);
    EXPECT_FALSE(player.Inventory().HasEnoughEnergy(2));
    player.Get<Freebies>().SetFreeBet2XPlay(true);
    EXPECT_TRUE(player.Inventory().HasEnoughEnergy(2));
    // Uses up the free double bet instead of energy. With none of either left, the next check for
    // 20 energy fails.
    player.Inventory().LevelStarted();
    EXPECT_FALSE(player.Inventory().HasEnoughEnergy(2));
}

} // namespace
} // namespace game
