/*
 * Checks where the bubble lies relative to its tip, and what ends it: time, a touch, a hidden
 * parent or Hide. Each test builds its own canvas with a bubble that starts inactive, then lets
 * time pass with Wait so that the fades can run.
 */
#include "ui/widgets/SpeechBubble.h"

#include "engine/testing/Touchscreen.h"
#include "engine/ui/CanvasGroup.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using engine::testing::Touchscreen;

// On a canvas of 1284 x 642 units.
struct Bubble : Touchscreen {
    Bubble()
    {
        Screen::Resize(1284, 642);
        canvas = &MakeTemplate(R"({"Canvas": {"reference": [1284, 642]}})", nullptr).Get<Canvas>();
        bubble = &Make(R"({
            "active": false, "RectTransform": {"size": [0, 0]},
            "CanvasGroup": {}, "SpeechBubble": {"bubble": "bubble", "label": "bubble/text", "group": ""},
            "children": {
                "bubble": {
                    "RectTransform": {"size": [400, 100]},
                    "children": {"text": {"Label": {}}}
                }
            }
        })")
                      .Get<SpeechBubble>();
        container.Open();
    }

    bool IsSeen() const { return bubble->object().IsActive(); }

    SpeechBubble* bubble;
};

TEST(SpeechBubble, StaysOnTheScreen)
{
    // The bubble is 400 wide, so its middle may be 642 - 20 - 200 = 422 from the centre. A tip at
    // 500 moves it 78 aside, to 222 and 622. A tip at 640 would need 218, but 200 - 70 = 130 is
    // the most.
    const struct {
        float tip, left, right;
    } cases[] = {
        {0,    -200, 200 },
        {400,  200,  600 },
        {500,  222,  622 },
        {-500, -622, -222},
        // The tip never leaves the bubble.
        {640,  310,  710 },
    };
    Bubble it;
    for (const auto& [tip, left, right] : cases) {
        it.bubble->Rectangle().SetAnchoredPosition({tip, 0});
        it.bubble->Show(0s);
        Touchscreen::Wait(32ms);
        const Rect seen = dynamic_cast<RectTransform&>(*it.bubble->transform().Find("bubble")).WorldRect();
        EXPECT_FLOAT_EQ(seen.Min.x - 642, left) << tip;
        EXPECT_FLOAT_EQ(seen.Max.x - 642, right) << tip;
    }
}

TEST(SpeechBubble, PopsUpUntilTheNextTouch)
{
    Bubble it;
    it.bubble->ShowFor(1s);
    Touchscreen::Wait(1s);
    EXPECT_TRUE(it.IsSeen());
    // Popping, staying and fading take 1.2s together. This call comes before they end and must
    // start them all anew.
    it.bubble->ShowFor(1s);
    EXPECT_EQ(it.bubble->transform().LocalScale().x, 0);
    Touchscreen::Wait(1s);
    EXPECT_TRUE(it.IsSeen());
    EXPECT_EQ(it.bubble->transform().LocalScale().x, 1);
    Touchscreen::Wait(0.3s);
    EXPECT_FALSE(it.IsSeen());

    it.bubble->ShowFor(1s);
    Touchscreen::Wait(0.2s);
    // A touch far from the bubble counts too, but not one in the frame of ShowFor itself.
    it.Press(1, {10, 10});
    EXPECT_FALSE(it.IsSeen());
}

TEST(SpeechBubble, EndsWithWhatItBelongsTo)
{
    Bubble it;
    it.bubble->ShowFor(1s);
    it.canvas->object().SetActive(false);
    // OnDisable has made the bubble itself inactive, so it doesn't return with the canvas.
    it.canvas->object().SetActive(true);
    EXPECT_FALSE(it.IsSeen());
}

TEST(SpeechBubble, StaysUntilItIsHidden)
{
    Bubble it;
    it.bubble->Hide();
    it.bubble->Show();
    it.Tap({10, 10});
    Touchscreen::Wait(3s);
    EXPECT_TRUE(it.IsSeen());

    // Show() also works while the bubble hides.
    it.bubble->Hide();
    // Half of the fade. Show must stop it, or its end would switch the bubble off.
    Touchscreen::Wait(0.1s);
    it.bubble->Show();
    Touchscreen::Wait(0.5s);
    EXPECT_TRUE(it.IsSeen());
    EXPECT_EQ(it.bubble->object().Get<CanvasGroup>().Alpha(), 1);
    it.bubble->Hide();
    Touchscreen::Wait(0.3s);
    EXPECT_FALSE(it.IsSeen());
}

} // namespace
} // namespace game
