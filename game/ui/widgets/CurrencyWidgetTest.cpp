/*
 * Checks the counters for coins, energy and XP, mostly in a small scene with a single counter, and
 * once in a running game, where a real popup covers the counter. The tests change the inventory,
 * let time pass in frames and read the texts and bars that the player would see. Many waits are
 * chosen to fall within or just after an animation.
 */
#include "ui/widgets/CurrencyWidget.h"

#include "economy/ChefsJourneyManager.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Template.h"
#include "engine/testing/Content.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Image.h"
#include "meta/screens/MetaScreen.h"
#include "testing/Finger.h"
#include "testing/TestPlayer.h"
#include "ui/audio/AudioManager.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupManager.h"
#include "ui/widgets/ProgressBar.h"
#include "ui/widgets/XPWidget.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace game {
namespace {

// A player with 2000 coins, 100 of 100 energy and 1 XP, and one counter with its own fields.
struct Hud : TestPlayer {
    // `counter` is the component's name in the template and `fields` are the fields that it has
    // beyond those of CurrencyWidget. The ranks lie at 1, 5 and 15 XP, on which the numbers of the
    // XPWidget test rest.
    Hud(const std::string& counter, const std::string& fields)
        : TestPlayer(R"([{"XP": 1}, {"XP": 5}, {"XP": 15}])")
    {
        Container& scene = AddScene();
        scene.Add<EventSystem>();
        BindAudio(scene);
        // Opened before the counter is made, because CurrencyWidget has the popup manager
        // injected.
        Parse("popup_manager",
              engine::testing::ReadContent("bundles/essential_ui/popup_manager.json").Content)
            .Open(scene);
        object = &Parse("counter", "{\"" + counter + "\": {" + fields + R"(,
                "button": "", "icon": "icon", "iconCanvas": "icon", "plus": "plus"
            },
            "Button": {}, "ProgressBar": {"fill": "fill", "numbers": "numbers"},
            "children": {
                "fill": {"Image": {}}, "numbers": {"Label": {}}, "amount": {"Label": {}},
                "icon": {"Canvas": {}, "Image": {}}, "plus": {}, "refill": {"active": false, "Label": {}}
            }
        })")
                      .Make(scene);
        // Lets a frame pass, so that Start() has written the first amounts.
        Wait(10ms);
    }

    Template Parse(const char* name, const std::string& content)
    {
        // The last argument lets the parser skip comments in the JSON, which it would otherwise
        // reject.
        return {name, nlohmann::ordered_json::parse(content, nullptr, true, true), noAssets};
    }
    void Wait(Seconds time)
    {
        // Runs frames of 10ms. A rest of up to 1ms counts as rounding, so 0.5s gives 50 frames and
        // not 51.
        for (; time > 1ms; time -= 10ms)
            Run(std::chrono::milliseconds(10));
    }
    Object& Part(const char* name) const { return object->transform().Find(name)->object(); }
    const std::string& Text(const char* name) const { return Part(name).Get<Label>().Text(); }

    struct : AssetSource {
        void* FindAsset(TypeTag, std::string_view) override { return nullptr; }
    } noAssets;
    // Members are set up after TestPlayer and before the constructor's body, so this one can be
    // used as soon as a Hud exists.
    PlayerInventoryModel& inventory = Get<PlayerInventoryModel>();
    Object* object;
};

TEST(CurrencyWidget, CountsWhatThePlayerHasSeen)
{
    Hud it("CoinWidget", R"("amount": "amount")");
    EXPECT_EQ(it.Text("amount"), "2,000");

    // The coins belong to the player now but haven't reached the counter, so the number must stay.
    it.inventory.Coin.Increment(500, Grant::Unclaimed);
    it.Wait(0.5s);
    EXPECT_EQ(it.Text("amount"), "2,000");
    it.inventory.Coin.Claim(500);
    it.Wait(0.1s);
    // These compare strings. That works because the texts have the same length and the comma in
    // the same place.
    EXPECT_GT(it.Text("amount"), "2,000");
    EXPECT_LT(it.Text("amount"), "2,500");
    // Half a second after the claim, the count of 0.4s is over.
    it.Wait(0.4s);
    EXPECT_EQ(it.Text("amount"), "2,500");
}

TEST(CurrencyWidget, SwingsOnceForAllThatArrivesTogether)
{
    Hud it("CoinWidget", R"("amount": "amount")");
    auto& counter = it.object->Get<CurrencyWidget>();
    EXPECT_TRUE(counter.AnimateCurrencyGain(0.6f, 0.2s).IsPlaying());
    it.Wait(0.1s);
    // The first swing is halfway through, so the call returns an empty tween.
    EXPECT_FALSE(counter.AnimateCurrencyGain(0.6f, 0.2s).IsPlaying());
    // 0.3s after the start the swing of 0.2s has ended, and the icon may swing again.
    it.Wait(0.2s);
    EXPECT_TRUE(counter.AnimateCurrencyGain(0.6f, 0.2s).IsPlaying());
}

TEST(EnergyWidget, ShowsTheCapAndWhenTheNextOneComes)
{
    // Both fields name the same child, so one object shows the time and is hidden when there is
    // nothing to refill.
    Hud it("EnergyWidget", R"("bar": "", "refill": "refill", "refillTime": "refill")");
    EXPECT_EQ(it.Text("numbers"), "100/100");
    EXPECT_FALSE(it.Part("refill").IsActive());

    it.inventory.Energy.Spend(30);
    // Chosen to fall after the end of the bar's animation and before that of the number.
    it.Wait(0.22s);
    EXPECT_FLOAT_EQ(it.object->Get<ProgressBar>().Part(), 0.7f);
    EXPECT_GT(it.Text("numbers"), "70/100") << "The number takes longer than the bar.";
    it.Wait(0.1s);
    EXPECT_EQ(it.Text("numbers"), "70/100");
    EXPECT_TRUE(it.Part("refill").IsActive());
    EXPECT_EQ(it.Text("refill"), "04:00");

    // 70 + 930 = 1000, ten times the cap. The number shows it in full, while the bar stops at 1
    // and the refill time goes away.
    it.inventory.Energy.Increment(930);
    it.Wait(0.4s);
    EXPECT_EQ(it.Text("numbers"), "1,000/100");
    EXPECT_EQ(it.object->Get<ProgressBar>().Part(), 1);
    EXPECT_FALSE(it.Part("refill").IsActive());
}

// Money flies to the counter while the player reads what money is for.
TEST(CurrencyWidget, TakesNoTouchThroughAPopup)
{
    // A whole game instead of a Hud, since the touch has to find its way between a real screen and
    // a real popup.
    TestGame game;
    game.BeginAtLevel(2);
    ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
    game.RunFrames(300); // the headquarters lands
    CurrencyWidget& counter = *game.Scene().Get<MetaScreen>().GetRelatedCurrencyWidget(RewardTypes::Money);
    Finger finger(game);
    // Taps where the icon is, gives a popup time to open or close, and returns how many there are.
    const auto touchIcon = [&] {
        finger.Tap(Vec2(counter.Icon().transform().Position()));
        game.RunFrames(60);
        return game.Scene().Get<PopupManager>().object().AllBelow<Popup>().size();
    };
    EXPECT_EQ(touchIcon(), 1u);
    counter.LiftIcon();
    // The icon now lies over the popup, yet the tap closes the popup. Had the counter taken the
    // touch, a popup would still be there.
    EXPECT_EQ(touchIcon(), 0u);
}

// Shows ranks, as the home screen does.
struct RankShow {
    ChefsJourneyManager& Journey;
    std::vector<ChefsJourneyRankUpSignal> RankUps;

    // Takes the rank-ups over when the milestone is signalled. The rank stays unfinished until the
    // test calls FinishRankUp().
    void OnMilestoneReached(const ChefsJourneyMilestoneReachedSignal&) { RankUps = Journey.TakeRankUps(); }
};

TEST(XPWidget, StaysFullUntilTheRankHasPaid)
{
    Hud it("XPWidget", R"("bar": "", "amount": "amount")");
    const auto& button = it.object->Get<Button>();
    const auto& bar = it.object->Get<ProgressBar>();
    RankShow show{.Journey = it.Get<ChefsJourneyManager>()};
    it.Bus().Subscribe(&show, &RankShow::OnMilestoneReached);

    // 1 + 2 = 3 XP. From rank 1 to 5 that is (3 - 1) / (5 - 1) = 0.5 of the bar.
    it.inventory.XP.Increment(2);
    it.Wait(0.5s);
    EXPECT_EQ(it.Text("amount"), "3");
    EXPECT_EQ(bar.Part(), 0.5f);

    // The popup would tell what the player is yet to see.
    it.inventory.XP.Increment(4, Grant::Unclaimed);
    EXPECT_FALSE(button.IsInteractable());
    EXPECT_EQ(it.Text("amount"), "3");
    // Now 7 XP are claimed, more than the 5 of the next rank.
    it.inventory.XP.Claim(4);
    it.Wait(0.5s);
    // Arrives while the rank-up is still open. It makes 8 XP, but the counter has to stay at 5
    // with a full bar.
    it.inventory.XP.Increment(1);
    it.Wait(0.5s);
    EXPECT_EQ(it.Text("amount"), "5");
    EXPECT_EQ(bar.Part(), 1);
    ASSERT_EQ(show.RankUps.size(), 1u);
    // Releases the counter, which catches up with what came in the meantime: 8 XP, and (8 - 5) /
    // (15 - 5) = 0.3 of the way to the next rank.
    it.Get<ChefsJourneyManager>().FinishRankUp();
    it.Wait(1s);
    EXPECT_EQ(it.Text("amount"), "8");
    EXPECT_FLOAT_EQ(bar.Part(), 0.3f);
}

} // namespace
} // namespace game
