/*
 * Plays through purchases in a running test game: it opens popups, clicks their buttons, lets
 * frames pass and then compares the open popups, the coins and the reports. The fixture's helpers
 * act on the topmost popup, so each step depends on what the steps before it have left open.
 * Payments end as the test chooses in the practice store's popup.
 */
#include "app/BuildData.h"
#include "app/persistence/Prefs.h"
#include "app/startup/SceneManager.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/shop/IAPManager.h"
#include "economy/shop/OutOfEnergyPopupData.h"
#include "economy/shop/PracticeStorePopup.h"
#include "economy/shop/ProductCard.h"
#include "economy/shop/ShopSignals.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "engine/testing/LoopbackServer.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "online/InternetConnectivity.h"
#include "testing/Finger.h"
#include "ui/popups/PopupBlockerImage.h"
#include "ui/popups/PopupManager.h"

#include <gtest/gtest.h>

namespace game {
namespace {

// The map, from which the player goes shopping in the practice store.
class ShopTest : public ::testing::Test {
protected:
    ShopTest()
    {
        _game.BeginAtLevel(5);
        Begin();
    }

    // Also needed after each restart of the game, since the shop can't sell before IAPManager is
    // initialized. The 2 s let purchases from the last run show up.
    void Begin()
    {
        EXPECT_TRUE(_game.RunUntilIn(SceneType::Meta));
        Run(2s);
        EXPECT_TRUE(Get<IAPManager>().IsInitialized());
    }

    template <class T> T& Get() { return _game.Scene().Get<T>(); }
    int Coins() { return Get<PlayerInventoryModel>().Coin.GetClaimedAmount(); }
    // Time passes in frames of 16 ms, and a rest is cut off: 0.5 s are 31 frames, 2 s are 125.
    void Run(Seconds time) { _game.RunFrames(static_cast<int>(time / 16ms)); }

    void Show(const char* id, std::any data = {})
    {
        Get<PopupManager>().Show(id, std::move(data));
        Run(0.5s);
    }
    // The topmost that is open, or null.
    Popup* Top()
    {
        // The list goes from the lowest popup to the topmost, so the last one is on top.
        const auto all = Get<PopupManager>().object().AllBelow<Popup>();
        return all.empty() ? nullptr : all.back();
    }
    // Lists the ids from the lowest popup to the topmost, with a space after each. That is why the
    // expected texts end with a space.
    std::string Open()
    {
        std::string open;
        for (const Popup* const popup : Get<PopupManager>().object().AllBelow<Popup>())
            open += popup->Id() + " ";
        return open;
    }
    // `button` is a path in the topmost popup.
    void Click(const char* button)
    {
        // A popup must be open and have a button at this path, since nothing is checked for null
        // here.
        Top()->transform().Find(button)->object().Get<Button>().Click();
        Run(0.5s);
    }
    // Closes the topmost popup as a touch on the shade around it would. The wait is longer than
    // after a click, so that what follows the closing is over, such as rewards that fly.
    void TouchBeside()
    {
        Launch(Top()->RequestDismissOnBlockerTouch());
        Run(2s);
    }

    std::vector<ProductCard*> Cards() { return Top()->object().AllBelow<ProductCard>(); }

    // Touches the button on the product's card. If no card has the id, nothing is clicked, so the
    // product must be among those shown at first.
    void Buy(const std::string& skuId)
    {
        for (ProductCard* const card : Cards())
            if (card->SkuId() == skuId)
                card->PurchaseButton().Click();
        Run(0.5s);
    }
    // Chooses how the payment ends, then pays. Each click on the outcome button moves it to
    // another outcome, until its label ends with the wanted name. The practice store must be on
    // top and offer that name, or the loop doesn't end.
    void Pay(PracticeOutcome outcome = PracticePayment::Paid)
    {
        const std::string_view wanted = std::visit([](auto end) { return NameOf(end); }, outcome);
        Object& button = Top()->transform().Find("content/outcome")->object();
        while (!button.FindBelow<Label>()->Text().ends_with(wanted))
            button.Get<Button>().Click();
        Click("content/pay");
    }

    TestGame _game;
};

// Collects reports as words in the order in which they arrive, so that one comparison checks their
// number, order and content.
struct Reports {
    std::string Text;

    void OnSuccess(const AnalyticsPurchaseSuccessSignal& report) { Text += "bought " + report.Trigger + " "; }
    void OnFailure(const AnalyticsPurchaseFailSignal& report) { Text += report.FailReason + " "; }
};

TEST_F(ShopTest, HandsOverWhatWasPaidFor)
{
    Reports reports;
    Get<SignalBus>().Subscribe(&reports, &Reports::OnSuccess);
    const int coins = Coins();
    int claims = 0;
    Show("shop", ShopRequestData{.Trigger = ShopOpenTrigger::Ego,
                                 .TriggerDetails = "2",
                                 .PostPurchaseAction = [&] { ++claims; }});
    Buy("simmer_coins_1");
    // The loading popup covers the shop while the store's own popup asks for the payment.
    EXPECT_EQ(Open(), "shop loading practice_store ");
    Pay();
    Run(2s);
    EXPECT_EQ(Open(), "purchase_successful ");
    // The coins don't count as claimed until the player closes the popup that shows them.
    // PostPurchaseAction is checked after that, too.
    EXPECT_EQ(Coins(), coins);
    TouchBeside();
    EXPECT_EQ(Open(), "");
    EXPECT_EQ(Coins(), coins + 1000);
    EXPECT_EQ(claims, 1);
    EXPECT_EQ(reports.Text, "bought Ego_2 ");
}

TEST_F(ShopTest, SaysWhyNothingWasBought)
{
    Reports reports;
    Get<SignalBus>().Subscribe(&reports, &Reports::OnFailure);
    const int coins = Coins();
    Show("shop");
    std::string expected;
    // Goes through the failure reasons by number, from the first to Unknown, so Unknown has to
    // stay the last in the enum.
    for (int i = 0; i <= static_cast<int>(PurchaseFailureReason::Unknown); ++i) {
        const auto reason = static_cast<PurchaseFailureReason>(i);
        Buy("simmer_coins_1");
        Pay(reason);
        Run(1s);
        EXPECT_EQ(Open(), "shop info ");
        // Closes the message, so that the shop is on top again for the next Buy().
        TouchBeside();
        expected += std::string(NameOf(reason)) + " ";
    }
    // Closing the popup cancels the purchase.
    Buy("simmer_coins_1");
    TouchBeside();
    expected += "UserCancelled ";
    EXPECT_EQ(reports.Text, expected);
    EXPECT_EQ(Open(), "shop info ");
    EXPECT_EQ(Coins(), coins);
}

// Before the player is told of a failure, the connection is checked. Meanwhile he may go on.
TEST_F(ShopTest, TellsNothingOfAFailureDuringTheNextPurchase)
{
    using engine::testing::LoopbackServer;
    // The server answers after 300 ms, which keeps the connection check busy while the player
    // starts his next purchase.
    const LoopbackServer network([](const auto&) { return LoopbackServer::Answer{.Delay = 300ms}; });
    _game.Get<BuildData>().ConnectivityCheck = network.Address("/");
    Show("shop");
    Buy("simmer_coins_1");
    Pay(PurchaseFailureReason::UserCancelled);
    Run(1s);
    EXPECT_EQ(Open(), "shop loading ");
    TouchBeside();
    Buy("simmer_coins_1");
    // Now the check of the first failure is over. Its message would have to appear within the next
    // second, above or below the new purchase.
    ASSERT_TRUE(_game.WaitUntil([this] { return Get<InternetConnectivity>().IsOnline(); }));
    Run(1s);
    EXPECT_EQ(Open(), "shop loading practice_store ");
}

TEST_F(ShopTest, StaysCoveredWhenAnEarlierPurchaseArrivesDuringTheNext)
{
    Show("shop");
    Buy("simmer_coins_1");
    Pay(PracticePayment::PaidLate);
    TouchBeside();
    Run(10s);
    Buy("simmer_coins_2");
    // The late purchase takes more than the 10 s before, but comes within these 3 s, when the
    // second payment is already open. The cover and the payment must both stay below it.
    Run(3s);
    EXPECT_EQ(Open(), "shop loading practice_store purchase_successful ");
}

TEST_F(ShopTest, KeepsThePopupBelowShadedWhileRewardsFly)
{
    Show("out_of_energy");
    Show("shop", ShopRequestData{.Trigger = ShopOpenTrigger::Hud});
    Buy("simmer_coins_1");
    Pay();
    Run(2s);
    // TouchBeside() would wait 2 s, until the rewards have landed. After 0.5 s they are still on
    // their way.
    Launch(Top()->RequestDismissOnBlockerTouch());
    Run(0.5s);
    EXPECT_EQ(Open(), "out_of_energy purchase_successful ");
    const auto& shade = *Get<PopupManager>().object().FindBelow<PopupBlockerImage>();
    EXPECT_GT(shade.object().Get<Image>().Tint().A, 0.5f);
}

// The player gets each purchase once, even if the store reports it twice or late or the game is killed.
TEST_F(ShopTest, HandsOverEachPurchaseOnce)
{
    const int coins = Coins();
    const auto buy = [&](PracticePayment payment) {
        Show("shop");
        Buy("simmer_coins_1");
        Pay(payment);
    };
    // The store reports the same purchase twice, but there is one popup and 1000 coins, not 2000.
    buy(PracticePayment::PaidTwice);
    Run(2s);
    EXPECT_EQ(Open(), "purchase_successful ");
    TouchBeside();
    EXPECT_EQ(Coins(), coins + 1000);

    buy(PracticePayment::PaidLate);
    // Closes whatever is open while the late purchase is still on its way, so no coins have been
    // added yet.
    while (Top() != nullptr)
        TouchBeside();
    EXPECT_EQ(Coins(), coins + 1000);
    Run(15s);
    EXPECT_EQ(Open(), "purchase_successful ");
    TouchBeside();
    EXPECT_EQ(Coins(), coins + 2000);

    // Killed before the game has heard of it, then before the player has seen it.
    buy(PracticePayment::Paid);
    // Pay() has let only 0.5 s pass, so the purchase hasn't been reported when the game is killed.
    // The store tells it again after the start.
    EXPECT_EQ(Open(), "shop loading ");
    _game.Restart(TestProcess::End::Killed);
    Begin();
    EXPECT_EQ(Open(), "purchase_successful ");
    // This time the popup was already open. After the next start it doesn't come back, yet its
    // coins are there: three purchases of 1000 make 3000.
    _game.Restart(TestProcess::End::Killed);
    Begin();
    EXPECT_EQ(Open(), "");
    EXPECT_EQ(Coins(), coins + 3000);
}

TEST_F(ShopTest, SellsInLevelsToo)
{
    const int coins = Coins();
    _game.Scenes().TryLoadScene(SceneType::Game);
    ASSERT_TRUE(_game.RunUntilIn(SceneType::Game));
    Run(3s);
    Show("shop", ShopRequestData{.Trigger = ShopOpenTrigger::InGameBoosters});
    Buy("simmer_bundle_tools");
    Pay();
    Run(2s);
    EXPECT_EQ(Open(), "purchase_successful ");
    // The purchase isn't lost when the scene changes.
    _game.Scenes().TryLoadScene(SceneType::Meta);
    ASSERT_TRUE(_game.RunUntilIn(SceneType::Meta));
    // The popup was still open when the scene changed. The bundle's 3000 coins count all the same.
    EXPECT_EQ(Coins(), coins + 3000);
}

// Each popup is opened twice at once, without data, and closed with the back key.
TEST_F(ShopTest, ItsPopupsOpenTwiceAndClose)
{
    for (const char* const id : {"shop", "out_of_energy", "not_enough_money", "money_info", "loading",
                                 "practice_store", "purchase_successful"}) {
        SCOPED_TRACE(id);
        // No frame passes between the two calls, so the second comes while the first popup is
        // still opening.
        Get<PopupManager>().Show(id);
        Get<PopupManager>().Show(id);
        Run(1s);
        EXPECT_EQ(Open(), fmt::format("{0} {0} ", id));
        for (int i = 0; i < 2; ++i) {
            // Each press of the back key closes one popup, so two are needed.
            Finger(_game).GoBack();
            Run(1s);
        }
        EXPECT_EQ(Open(), "");
    }
}

TEST_F(ShopTest, BeginsWithWhatFits)
{
    // At first two bundles and three packs of coins are shown. Pack 1 has 1000 coins and pack 2
    // has 2700, so a player who lacks 1500 begins at pack 2. No pack covers 200000, so the last
    // three are shown. An earlier purchase of 12500 moves the start just as a lack of coins does.
    const struct {
        int needed, boughtBefore;
        std::string_view shown;
    } cases[] = {
        {0,      0,     "snack tools 1 2 3 "  },
        {1500,   0,     "snack tools 2 3 4 "  },
        {9500,   0,     "feast banquet 5 6 7 "},
        {200000, 0,     "feast banquet 6 7 8 "},
        {0,      12500, "feast banquet 5 6 7 "},
    };
    for (const auto& [needed, boughtBefore, expected] : cases) {
        Get<UserPrefs>().SetInt("last_purchased_coin", boughtBefore);
        Show("shop", ShopRequestData{.CoinNeeded = needed});
        std::string shown;
        // Keeps what follows the last underscore: "simmer_coins_2" becomes "2".
        for (const ProductCard* const card : Cards())
            shown += card->SkuId().substr(card->SkuId().rfind('_') + 1) + " ";
        EXPECT_EQ(shown, expected) << needed << " " << boughtBefore;
        Click("safeArea/offers/content/more");
        EXPECT_EQ(Cards().size(), Get<IAPManager>().ShopProducts().size());
        TouchBeside();
    }
}

TEST_F(ShopTest, SellsEnergyForCoins)
{
    auto& inventory = Get<PlayerInventoryModel>();
    const auto energy = [&] { return inventory.Energy.EnergyCount(); };
    inventory.Energy.Spend(energy());
    // Exactly the price of the energy, so that none are left after buying.
    inventory.Coin.Set(1900);
    int returns = 0;
    const OutOfEnergyPopupData data{.RequiredEnergy = 30, .OnClosed = [&] { ++returns; }};
    Show("out_of_energy", data);
    Click("panel/content/buy");
    EXPECT_EQ(Open(), "");
    EXPECT_EQ(energy(), 200);
    EXPECT_EQ(Coins(), 0);
    EXPECT_EQ(returns, 1);

    // A player without enough coins buys some and gets the energy.
    inventory.Energy.Spend(energy());
    Show("out_of_energy", data);
    Click("panel/content/buy");
    EXPECT_EQ(Open(), "out_of_energy shop ");
    // The pack has 2700 coins. Once its popup is closed, the energy is bought without another
    // click, and 2700 - 1900 leaves 800.
    Buy("simmer_coins_2");
    Pay();
    Run(2s);
    TouchBeside();
    EXPECT_EQ(Open(), "");
    EXPECT_EQ(energy(), 200);
    EXPECT_EQ(Coins(), 800);
    EXPECT_EQ(returns, 2);
}

// He may have put the game aside to wait for the energy.
TEST_F(ShopTest, DoesNotClaimThatAPlayerLacksEnergyWhichHasComeMeanwhile)
{
    auto& energy = Get<PlayerInventoryModel>().Energy;
    energy.Spend(energy.EnergyCount());
    Show("out_of_energy", OutOfEnergyPopupData{.RequiredEnergy = 10});
    const Object& sadChef = Top()->transform().Find("panel/content/chef")->object();
    EXPECT_TRUE(sadChef.IsActive());
    // The clock jumps an hour while the popup stays open. The frames after it let the energy grow
    // and the popup notice.
    _game.clock.Advance(std::chrono::hours(1));
    Run(2s);
    EXPECT_GE(energy.EnergyCount(), 10);
    EXPECT_FALSE(sadChef.IsActive());
}

} // namespace
} // namespace game
