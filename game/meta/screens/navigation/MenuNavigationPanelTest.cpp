/*
 * Builds the bar from the shipped bundles, touches one tab and compares the places, text and
 * scales once the animations have run out.
 */
#include "meta/screens/navigation/MenuNavigationPanel.h"

#include "app/bundles/AssetBundleManager.h"
#include "engine/assets/BundleStore.h"
#include "engine/scene/Object.h"
#include "engine/scene/Template.h"
#include "engine/text/Label.h"
#include "engine/ui/Canvas.h"
#include "testing/TestProcess.h"
#include "ui/audio/AudioManager.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(MenuNavigationPanel, SlidesToTheTouchedTab)
{
    TestProcess process(&BindAudio, TestProcess::Bundles::Shipped);
    for (const char* const bundle : {"font_materials", "common", "essential_ui", "meta_common"}) {
        const Task<bool> load = process.Get<AssetBundleManager>().LoadAssetBundle(bundle);
        // The template can be found only when its bundle is loaded, so each load is waited for.
        ASSERT_TRUE(process.WaitUntil([&] { return load.IsFinished(); }));
    }
    Container& scene = process.AddScene();
    scene.Open();
    auto& bar = process.Get<BundleStore>()
                    .Find<Template>("menu_navigation")
                    ->Make<MenuNavigationPanel>(scene, &Object::Make<Canvas>(scene, "canvas").transform());
    // The tweens need many frames to reach their ends, and the checks below compare final values.
    const auto run = [&] {
        for (int i = 0; i < 40; ++i)
            process.Run();
    };
    run();
    const Transform& card = *bar.transform().Find("card");
    const Transform& shop = *bar.transform().Find("shop");
    // Home is selected at the start and lies in the middle of the bar.
    EXPECT_FLOAT_EQ(card.LocalPosition().x, 0);

    PointerEvent touch;
    // Calls the handler directly, so nothing here tests whether a touch on the screen finds the
    // tab.
    shop.object().Get<IPointerClick>().OnPointerClick(touch);
    run();
    EXPECT_EQ(bar.Selected(), NavigationTabType::Shop);
    EXPECT_EQ(card.Find("text")->object().Get<Label>().Text(), "Shop");
    EXPECT_FLOAT_EQ(card.LocalPosition().x, shop.LocalPosition().x);
    // Without this, the check above would also pass if card and tab had both stayed in the middle.
    EXPECT_LT(card.LocalPosition().x, -300);
    // The selected scale comes from the template, as the default in the class is 1. On its way the
    // icon grows to 1.3 * 1.25 = 1.625.
    EXPECT_FLOAT_EQ(shop.Find("icon")->LocalScale().x, 1.25f);
    EXPECT_FLOAT_EQ(bar.transform().Find("home/icon")->LocalScale().x, 1);
}

} // namespace
} // namespace game
