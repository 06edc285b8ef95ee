/*
 * Sends two messages to a SlidingText and follows the label's place, alpha and activity through
 * time. The second comes while the first is still shown, and at the edge of the screen.
 */
#include "app/Signals.h"
#include "engine/container/SignalBus.h"
#include "engine/graphics/Camera.h"
#include "engine/testing/Content.h"
#include "engine/testing/Touchscreen.h"
#include "engine/text/Font.h"
#include "engine/text/Label.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using engine::testing::Touchscreen;

TEST(SlidingText, RisesFromItsPlaceAndFades)
{
    Touchscreen it;
    it.container.Signals().Declare<ShowSlidingTextSignal>();
    // Sees 20 x 10 units.
    Object::Make<Camera>(it.container, "camera");
    const Font font(engine::testing::ReadContent(
        "node_modules/@expo-google-fonts/lilita-one/400Regular/LilitaOne_400Regular.ttf"));
    Object& screen = it.Make(R"({
        "RectTransform": {"size": [200, 100]}, "SlidingText": {"label": "text"},
        "children": {"text": {"active": false, "RectTransform": {"size": [180, 20]}, "Label": {"size": 10}}}
    })");
    auto& label = screen.transform().Find("text")->object().Get<Label>();
    label.SetFont(&font);
    it.container.Open();
    const auto place = [&] { return label.Rectangle().AnchoredPosition(); };

    it.container.Signals().Fire(ShowSlidingTextSignal{
        .TextId = "Locked", .WorldPos = {2, 1, 0}
    });
    // The screen is 200 wide for 20 units of the world, so a unit is 10 here: (2, 1) lies at (20,
    // 10).
    EXPECT_FLOAT_EQ(place().x, 20);
    EXPECT_FLOAT_EQ(place().y, 10);
    EXPECT_EQ(label.Tint().A, 0);
    // Falls between the end of the fade in, at 0.1s, and the start of the fade out, at 1s.
    Touchscreen::Wait(0.5s);
    EXPECT_EQ(label.Tint().A, 1);
    // The rise is 50 in all and fastest at its start, so more than 20 of it is done.
    EXPECT_GT(place().y, 30);

    // The next takes its place. It ends within the screen.
    it.container.Signals().Fire(ShowSlidingTextSignal{
        .TextId = "Still locked", .WorldPos = {-10, 0, 0}
    });
    EXPECT_EQ(label.Text(), "Still locked");
    EXPECT_EQ(label.Tint().A, 0);
    const float width = label.PreferredWidth();
    // The position falls on the left edge, at -100. The text's middle moves to 0.6 of its width
    // from there, which leaves a gap of 0.1 of its width.
    EXPECT_FLOAT_EQ(place().x - width / 2, -100 + 0.1f * width);
    Touchscreen::Wait(1.65s);
    // The second rise lasts 1.7s. The first one, had it gone on, would have switched the label off
    // 1.2s after the second message came.
    EXPECT_TRUE(label.object().IsActive());
    Touchscreen::Wait(0.1s);
    EXPECT_FALSE(label.object().IsActive());
}

} // namespace
} // namespace game
