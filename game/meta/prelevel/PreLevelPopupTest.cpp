/*
 * Plays the popup in a running game, with taps on its buttons and real changes of scene. A test
 * calls OpenMap(), prepares energy, stock or freebies, and then calls Open(); the preparation
 * comes first because the popup settles its bet and its lessons as it appears. The close callbacks
 * write into calls, which tells a popup that the player closed ("pre closed ") from one that gave
 * way to a level or an offer (empty). The player starts with 100 energy, and a level costs 10 per
 * unit of the bet.
 */
#include "meta/prelevel/PreLevelPopup.h"
#include "app/BuildData.h"
#include "app/persistence/Prefs.h"
#include "app/startup/SceneManager.h"
#include "board/data/ItemId.h"
#include "board/level/LastPlayedLevelData.h"
#include "economy/BetController.h"
#include "economy/CommonModel.h"
#include "economy/Freebies.h"
#include "economy/LevelStartData.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "meta/prelevel/PreLevelBoosterWidget.h"
#include "meta/screens/MetaTutorialManager.h"
#include "testing/Finger.h"
#include "ui/attention/AttentionManager.h"
#include "ui/popups/PopupManager.h"
#include "ui/widgets/CurrencyWidget.h"

#include <gtest/gtest.h>

namespace game {
namespace {

// These paths follow the popup's hierarchy and have to change along with it.
constexpr const char* Play = "panel/content/play";
constexpr const char* DoubleBet = "panel/content/choices/bets/x2";
constexpr const char* Rocket = "panel/content/choices/boosters/rocket/button";
constexpr const char* Token = "panel/content/head/tokens/front/first";

// On the map, with a popup that writes down what it calls.
struct PreLevelPopupTest : ::testing::Test {
    TestGame game;
    std::string calls;

    // At 12 XP the player has the boosters and the double bet.
    void OpenMap(int xp = 12)
    {
        game.BeginAtLevel(5);
        game.Get<UserPrefs>().SetInt("XP", xp);
        // Keeps the lesson of the first tile out of the way. The test that needs it starts it by
        // hand.
        game.Get<UserPrefs>().SetInt("meta_tutorial_FirstTileUnlock", 1);
        ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
        game.RunFrames(20);
    }

    void Open()
    {
        Get<PopupManager>().Show("prelevel",
                                 PreLevelPopupData{.OnPreDismissed = [this] { calls += "pre "; },
                                                   .OnPopupClosed = [this] { calls += "closed "; }});
        RunUntilOpen("prelevel");
        game.RunFrames(30);
    }
    void RunUntilOpen(const char* popup)
    {
        // A failed ASSERT leaves just this helper and the test goes on, so the message names the
        // popup that didn't open.
        ASSERT_TRUE(game.RunUntil([&] { return game.FindPopup(popup) != nullptr; })) << popup;
    }
    // Success here doesn't mean that the popup obeyed. Tests also click locked or blocked buttons
    // and then check that nothing has changed.
    void Click(const char* button) { ASSERT_TRUE(game.Click("prelevel", button)); }
    const PreLevelBoosterWidget& Booster(int itemId)
    {
        for (auto* const booster : game.FindPopup("prelevel")->object().AllBelow<PreLevelBoosterWidget>())
            if (booster->ItemId() == itemId)
                return *booster;
        // ASSERT macros need a function that returns void, so a missing booster is reported by an
        // exception, which fails the test as well.
        throw std::logic_error("There is no such booster.");
    }

    // Asks the current scene at each call, so helpers built on it still work after a change of
    // scene or a restart.
    template <class T> T& Get() { return game.Scene().Get<T>(); }
    PlayerInventoryModel& Inventory() { return Get<PlayerInventoryModel>(); }
};

TEST_F(PreLevelPopupTest, TakesWhatWasChosenIntoTheLevel)
{
    OpenMap();
    Open();
    Click(DoubleBet);
    Click(Rocket);
    // The second tap takes the choice back, so TNT must be missing from the list below.
    Click("panel/content/choices/boosters/tnt/button");
    Click("panel/content/choices/boosters/tnt/button");
    Click(Play);
    EXPECT_EQ(game.FindPopup("prelevel"), nullptr);
    EXPECT_EQ(Get<LevelStartData>().SelectedPreLevelBoosters, std::vector{static_cast<int>(ItemId::Rocket)});
    ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
    // The level takes the energy, not the popup, so the test has to wait for it. Bet 2 costs 20,
    // which leaves 80 of 100.
    ASSERT_TRUE(game.RunUntil([&] { return Inventory().Energy.EnergyCount() < 100; }));
    EXPECT_EQ(Inventory().Energy.EnergyCount(), 80);
    EXPECT_EQ(Get<LastPlayedLevelData>().CurrentBetMultiplier, 2);
    EXPECT_EQ(calls, "");
}

TEST_F(PreLevelPopupTest, TellsWhoeverWaitsHoweverItCloses)
{
    OpenMap();
    // Each way has to reach both callbacks in the same order. The map is opened once, so the later
    // rounds also show that the popup can open again after it was closed.
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"cross",  [&] { Click("panel/exit"); }                                               },
        {"beside", [&] { Launch(game.FindPopup("prelevel")->RequestDismissOnBlockerTouch()); }},
        {"back",   [&] { Finger(game).GoBack(); }                                             },
    };
    for (const auto& [name, close] : ways) {
        SCOPED_TRACE(name);
        calls.clear();
        Open();
        close();
        game.RunFrames(2);
        EXPECT_EQ(game.FindPopup("prelevel"), nullptr);
        EXPECT_EQ(calls, "pre closed ");
    }
}

TEST_F(PreLevelPopupTest, LowersTheBetToWhatThePlayerCanPay)
{
    OpenMap();
    Get<BetController>().UnlockBetMultiplier(2);
    Get<BetController>().SetCurrentMultiplier(2);
    // This leaves 19 energy, one short of the 20 for bet 2 but enough for the 10 of bet 1. The
    // popup has to lower the bet instead of offering energy.
    Inventory().Energy.Spend(81);
    Open();
    EXPECT_EQ(Get<BetController>().CurrentMultiplier(), 1);
    Click(Play);
    EXPECT_TRUE(game.RunUntilIn(SceneType::Game));
}

TEST_F(PreLevelPopupTest, ComesBackWhenThePlayerHasSeenWhereEnergyIsSold)
{
    OpenMap();
    // This leaves 9 energy, one short of the lowest bet, so there is nothing to lower and the
    // offer has to come.
    Inventory().Energy.Spend(91);
    Open();
    Click(Play);
    RunUntilOpen("out_of_energy");
    EXPECT_EQ(game.FindPopup("prelevel"), nullptr);
    EXPECT_EQ(calls, "");
    Launch(game.FindPopup("out_of_energy")->Dismiss());
    RunUntilOpen("prelevel");
    game.RunFrames(20);
    Click("panel/exit");
    // The callbacks travelled through the offer into the second popup and are called now for the
    // first time.
    EXPECT_EQ(calls, "pre closed ");
}

TEST_F(PreLevelPopupTest, SellsBoosters)
{
    OpenMap();
    UnlimitedInventoryItem& rockets = Inventory().PreLevelBooster(ItemId::Rocket);
    // With no rocket in stock and exactly the price of 250 coins left, a tap has to buy one and
    // bring the coins to 0.
    rockets.Decrement(rockets.GetAmount());
    Inventory().Coin.Decrement(Inventory().Coin.Get() - 250);
    Open();
    // The price sticks out of the button.
    Finger(game).Tap(Vec2(Booster(ItemId::Rocket).transform().Find("price")->Position()));
    EXPECT_TRUE(Booster(ItemId::Rocket).IsSelected());
    EXPECT_EQ(Inventory().Coin.Get(), 0);
    // The player keeps a bought booster.
    Click(Rocket);
    EXPECT_FALSE(Booster(ItemId::Rocket).IsSelected());
    EXPECT_EQ(rockets.GetAmount(), 1);

    // While the booster is unlimited, it is always selected.
    rockets.UnlimitedTime.Increment(5);
    // The widget follows a countdown that changes once a second, so a few frames wouldn't be
    // enough.
    game.RunFrames(70);
    EXPECT_TRUE(Booster(ItemId::Rocket).IsSelected());
    Click(Rocket);
    EXPECT_TRUE(Booster(ItemId::Rocket).IsSelected());
    rockets.UnlimitedTime.Deactivate();
    game.RunFrames(70);
    EXPECT_FALSE(Booster(ItemId::Rocket).IsSelected());

    // The shop has what is missing.
    rockets.Decrement(1);
    // With no rocket left and one coin less than the price, the tap must open the shop and neither
    // select nor charge anything.
    Inventory().Coin.Increment(249);
    Click(Rocket);
    RunUntilOpen("shop");
    EXPECT_FALSE(Booster(ItemId::Rocket).IsSelected());
    EXPECT_EQ(Inventory().Coin.Get(), 249);
}

TEST_F(PreLevelPopupTest, TakesUnlimitedBoostersWhoseTimeRunsOutAsThePlayerGoes)
{
    OpenMap();
    UnlimitedInventoryItem& rockets = Inventory().PreLevelBooster(ItemId::Rocket);
    const int before = rockets.GetAmount();
    rockets.UnlimitedTime.Increment(5);
    Open();
    // The countdown, which changes once a second, still shows time.
    game.clock.Advance(std::chrono::minutes(5));
    Click(Play);
    ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
    const auto& used = Get<LastPlayedLevelData>().PreLevelBoosters;
    // The list is filled some time after the scene has loaded.
    ASSERT_TRUE(game.RunUntil([&] { return !used.empty(); }));
    EXPECT_EQ(used, std::vector{static_cast<int>(ItemId::Rocket)});
    // The booster was still shown as unlimited at the tap, so the stock must stay untouched
    // although the time was over.
    EXPECT_EQ(rockets.GetAmount(), before);
}

TEST_F(PreLevelPopupTest, PromisesNoTokensOfAnEventThatEndsMeanwhile)
{
    OpenMap();
    ASSERT_TRUE(game.BeginCakeEvent());
    Open();
    const Object& token = game.FindPopup("prelevel")->transform().Find(Token)->object();
    EXPECT_TRUE(token.IsActive());
    // The event runs out while the popup is open, and LiveopsDeactivatedSignal has to make it
    // redraw the tokens.
    game.Run(std::chrono::hours(1));
    game.RunFrames(2);
    EXPECT_FALSE(token.IsActive());
    // A change of bet fills the tokens anew and must not bring the ended event back.
    Click(DoubleBet);
    EXPECT_FALSE(token.IsActive());
}

TEST_F(PreLevelPopupTest, StaysClosedAfterTheLastLevel)
{
    OpenMap();
    // One past the last level, so there is nothing to play. PreLevelPopup itself doesn't check
    // this, so the test enters through the play button of another popup.
    Get<CommonModel>().SetCurrentLevelIndex(game.Get<BuildData>().MaxLevelInBuild + 1);
    Get<PopupManager>().Show("not_enough_money");
    RunUntilOpen("not_enough_money");
    ASSERT_TRUE(game.Click("not_enough_money", "content/play"));
    RunUntilOpen("coming_soon_levels");
    EXPECT_EQ(game.FindPopup("prelevel"), nullptr);
}

TEST_F(PreLevelPopupTest, CostsNothingWhenTheGameIsKilledBeforeTheLevelBegins)
{
    // The game is killed once shortly after the tap on "Play" and once when the level's scene is
    // already there.
    for (const bool isLevelThere : {false, true}) {
        SCOPED_TRACE(isLevelThere);
        OpenMap();
        // A rocket counts as the 250 coins it costs, so buying one changes nothing: 250 coins
        // less, one rocket more. A rocket that was used up too early would show as a loss.
        const auto worth = [&] {
            return Inventory().Coin.Get() + 250 * Inventory().PreLevelBooster(ItemId::Rocket).GetAmount();
        };
        UnlimitedInventoryItem& rockets = Inventory().PreLevelBooster(ItemId::Rocket);
        rockets.Decrement(rockets.GetAmount());
        const int before = worth(), energy = Inventory().Energy.EnergyCount();
        Open();
        Click(Rocket);
        Click(Play);
        if (isLevelThere)
            ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
        else
            game.RunFrames(3);
        // Saves the state before the kill, so that a cost taken too early would survive the
        // restart and be noticed.
        game.Get<UserPrefs>().ForceFlush();
        game.Restart(TestGame::End::Killed);
        OpenMap();
        EXPECT_EQ(worth(), before);
        EXPECT_EQ(Inventory().Energy.EnergyCount(), energy);
    }
}

TEST_F(PreLevelPopupTest, TakesBoostersIntoTheNextTryOfALevel)
{
    OpenMap();
    ASSERT_TRUE(game.Scenes().TryLoadScene(SceneType::Game));
    ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
    game.RunFrames(60);
    Get<PopupManager>().Show("prelevel", PreLevelPopupData{.IsRetry = true});
    RunUntilOpen("prelevel");
    game.RunFrames(20);
    Click(Rocket);
    Click(Play);
    // The current scene is already a level, so RunUntilIn() could be satisfied by the old one.
    // These frames let the reload begin.
    game.RunFrames(2);
    ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
    // Reads the list anew at each call, because the scene is replaced in between.
    const auto used = [&] { return Get<LastPlayedLevelData>().PreLevelBoosters; };
    ASSERT_TRUE(game.RunUntil([&] { return !used().empty(); }));
    EXPECT_EQ(used(), std::vector{static_cast<int>(ItemId::Rocket)});
}

TEST_F(PreLevelPopupTest, IsClosedToWhatIsLocked)
{
    OpenMap(3);
    // The double bet is free but locked, as after an update that delays it. It isn't taught.
    Get<Freebies>().SetFreeBet2XPlay(true);
    Open();
    Click(Rocket);
    Click(DoubleBet);
    EXPECT_FALSE(Booster(ItemId::Rocket).IsSelected());
    EXPECT_EQ(Get<BetController>().CurrentMultiplier(), 1);
    // A lesson would block the exit. A bet that can't be unlocked yet isn't due for one, whatever
    // its freebie says.
    Click("panel/exit");
    EXPECT_EQ(game.FindPopup("prelevel"), nullptr);
}

TEST_F(PreLevelPopupTest, TeachesOneThingAtATime)
{
    OpenMap();
    Get<Freebies>().SetFreeBet2XPlay(true);
    // Now both lessons could be due. The first tile wins, so "Play" works and the double bet stays
    // untaught until a later popup.
    Get<MetaTutorialManager>().StartTutorial(MetaTutorial::FirstTileUnlock);
    Open();
    game.RunFrames(150);
    Click(Play);
    ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
    EXPECT_FALSE(Get<MetaTutorialManager>().IsCompleted(MetaTutorial::BetUnlock2X));
}

TEST_F(PreLevelPopupTest, TeachesTheDoubleBetOnceAndForFree)
{
    OpenMap();
    Get<Freebies>().SetFreeBet2XPlay(true);
    // With no energy at all, the level can start at the end only because the free play covers bet
    // 2.
    Inventory().Energy.Spend(100);
    Open();
    game.RunFrames(150);
    // None of these may get through during the lesson: the popup stays open and the bet stays at
    // 1.
    for (const char* const other : {"panel/exit", Play, "panel/content/choices/bets/x1"})
        Click(other);
    ASSERT_NE(game.FindPopup("prelevel"), nullptr);
    EXPECT_EQ(Get<BetController>().CurrentMultiplier(), 1);

    // An interrupted tutorial starts again the next time.
    Get<AttentionManager>().ClearLayer(AttentionLayers::Home);
    // ClearLayer() has removed the popup in the middle of the lesson, and OnDismissed() has to
    // cancel the tutorial.
    EXPECT_FALSE(Get<MetaTutorialManager>().IsTutorialActive(MetaTutorial::BetUnlock2X));
    Open();
    game.RunFrames(60);
    Click(DoubleBet);
    EXPECT_TRUE(Get<MetaTutorialManager>().IsCompleted(MetaTutorial::BetUnlock2X));
    // The lesson had disabled the counters, and its end has to enable them without reopening the
    // popup.
    for (const CurrencyWidget* const counter :
         game.FindPopup("prelevel")->object().AllBelow<CurrencyWidget>())
        EXPECT_TRUE(counter->object().AllBelow<Button>().front()->IsEnabled());
    Click(Play);
    ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
    // The popup leaves the free play set. It is used up in the level, so the test waits for that.
    EXPECT_TRUE(game.RunUntil([&] { return !Get<Freebies>().FreeBet2XPlay(); }));
    EXPECT_EQ(Inventory().Energy.EnergyCount(), 0);
}

} // namespace
} // namespace game
