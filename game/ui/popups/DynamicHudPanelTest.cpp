/*
 * Opens and closes popups that use the shared counters, and checks below which popup the panel
 * lies and which signals it fired. Place() looks upwards from the panel for its popup, and Home
 * writes down the signals as words, so that one string shows their number and order.
 */
#include "ui/popups/DynamicHudPanel.h"

#include "economy/Reward.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "testing/TestPopups.h"
#include "ui/popups/PopupWithDynamicHud.h"

#include <gtest/gtest.h>

namespace game {
namespace {

class SellingPopup : public PopupWithDynamicHud {};
REGISTER_COMPONENT(SellingPopup, Popup);

// Both popups of the fixture use this template, in which the counters' parent is the child
// "place".
constexpr const char* Content =
    R"({"SellingPopup": {"dynamicHudParent": "place"}, "children": {"place": {"RectTransform": {}}}})";

// The home screen, which shows its own counters while there are no others.
struct Home {
    std::string Changes;

    void OnEnabled(const DynamicHudPanelEnabledSignal&) { Changes += "on "; }
    void OnDisabled(const DynamicHudPanelDisabledSignal&) { Changes += "off "; }
};

struct DynamicHudPanelTest : ::testing::Test {
    TestPopups it{
        {{"prelevel", Content}, {"shop", Content}}
    };
    Home home;

    void SetUp() override
    {
        it.scene.Signals().Subscribe(&home, &Home::OnEnabled);
        it.scene.Signals().Subscribe(&home, &Home::OnDisabled);
    }

    // The popup over which the counters lie.
    std::string Place()
    {
        const auto& panel = it.scene.Get<DynamicHudPanel>().object();
        const auto* const popup = panel.FindAbove<Popup>();
        // Empty also when the panel isn't active, wherever it lies.
        return popup != nullptr && panel.IsActiveInTree() ? popup->Id() : "";
    }
};

TEST_F(DynamicHudPanelTest, FollowsTheTopmostPopupThatWantsIt)
{
    Popup& preLevel = it.Show("prelevel");
    EXPECT_EQ(Place(), "prelevel");
    Popup& shop = it.Show("shop");
    EXPECT_EQ(Place(), "shop");
    Launch(shop.Dismiss());
    EXPECT_EQ(Place(), "prelevel");
    Launch(preLevel.Dismiss());
    EXPECT_EQ(Place(), "");
    // There is only one pair, although the panel changed its popup twice in between: moving it
    // fires nothing.
    EXPECT_EQ(home.Changes, "on off ");
}

TEST_F(DynamicHudPanelTest, OutlivesItsPopups)
{
    Popup& preLevel = it.Show("prelevel");
    it.Show("shop");
    // The lower one closes first.
    Launch(preLevel.Dismiss());
    // Only an entry below the last one was removed, so the counters stay where they were.
    EXPECT_EQ(Place(), "shop");
    it.attentions.ClearLayer(AttentionLayers::Home);
    // Clearing the layer has to release the panel just as Dismiss() does.
    EXPECT_EQ(home.Changes, "on off ");

    // A scene that goes takes its open popups with it.
    it.Show("shop").object().DestroyNow();
    EXPECT_EQ(home.Changes, "on off on off ");
    // The panel has survived the destruction of the popup it lay below, and serves the next one.
    EXPECT_EQ(it.Show("prelevel").Id(), Place());
}

} // namespace
} // namespace game
