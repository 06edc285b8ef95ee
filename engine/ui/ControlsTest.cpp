/*
 * Drives buttons, toggles, sliders, scroll views and text inputs with simulated fingers, wheel
 * turns and keys, and checks what their listeners hear and where their rectangles end up. Controls
 * are made from JSON templates, and the container is opened before the first gesture. Positions
 * are pixels with y upwards; a control without a position of its own has its pivot at (100, 50),
 * from which the expected numbers follow.
 */
#include "engine/testing/Content.h"
#include "engine/testing/Touchscreen.h"
#include "engine/text/Font.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

using testing::Touchscreen;

// Records what controls report, so that tests can check how often and with which values they call.
struct Heard : RectComponent {
    void OnClick() { ++Clicks; }
    void OnValue(float value) { Values.push_back(value); }

    int Clicks = 0;
    std::vector<float> Values;
};
// The registered name is what ":OnClick" in a template refers to.
REGISTER_COMPONENT(Heard).With("OnClick", &Heard::OnClick);

TEST(Button, TellsOfClicksWhileItIsInteractable)
{
    Touchscreen it;
    Object& object = it.Make(R"({"Image": {}, "Button": {"onClick": ":OnClick"}, "Heard": {}})");
    auto& button = object.Get<Button>();
    auto& heard = object.Get<Heard>();
    it.container.Open();

    // The template has already connected the same method, so one tap now counts twice.
    button.Clicked.Add(&heard, &Heard::OnClick);
    it.Tap({100, 50});
    EXPECT_EQ(heard.Clicks, 2);

    button.Clicked.Remove(&heard, &Heard::OnClick);
    // Removing it again does no harm: the connection from the template stays and counts the next
    // tap.
    button.Clicked.Remove(&heard, &Heard::OnClick);
    it.Tap({100, 50});
    EXPECT_EQ(heard.Clicks, 3);

    button.SetInteractable(false);
    it.Tap({100, 50});
    button.SetInteractable(true);
    // The button itself is interactable again, but a group on any parent can still turn it off.
    it.canvas->object().Add<CanvasGroup>().SetInteractable(false);
    it.Tap({100, 50});
    EXPECT_EQ(heard.Clicks, 3);
}

TEST(Button, MayHaveRoomForAFingerAroundIt)
{
    Touchscreen it;
    const auto& heard = it.Make(R"({
        "RectTransform": {"size": [50, 20]}, "Image": {"touchMargin": [0, 15]},
        "Button": {"onClick": ":OnClick"}, "Heard": {}
    })")
                            .Get<Heard>();
    it.container.Open();
    // The button covers y from 40 to 60, and the margin of 15 widens that to 25 to 75. So 74 and
    // 26 hit, while 76 misses. There is no margin in x, where the button ends at 125.
    it.Tap({100, 74});
    it.Tap({100, 26});
    EXPECT_EQ(heard.Clicks, 2);
    it.Tap({100, 76});
    it.Tap({126, 50});
    EXPECT_EQ(heard.Clicks, 2);
}

TEST(Button, YieldsToTheFinger)
{
    Touchscreen it;
    Object& object =
        it.Make(R"({"RectTransform": {"size": [50, 20], "pivot": [0, 0]}, "Image": {}, "Button": {}})");
    it.container.Open();
    const RectTransform& button = object.Get<Button>().Rectangle();
    const Rect whole = button.WorldRect();

    // The pressed button shrinks to 0.92 of its width, 50 to 46, around its centre, although its
    // pivot is in a corner.
    it.Press(1, {110, 60});
    EXPECT_FLOAT_EQ(button.WorldRect().Size().x, 46);
    EXPECT_FLOAT_EQ(button.WorldRect().Center().x, whole.Center().x);
    // The button covers x from 100 to 150 and when pressed just 102 to 148. The finger at 101 is
    // outside what is visible but inside the full size, so the button stays pressed.
    it.Move(1, {101, 60});
    EXPECT_FLOAT_EQ(button.WorldRect().Size().x, 46);
    it.Move(1, {10, 10});
    EXPECT_EQ(button.WorldRect(), whole);

    // A pressed button gets its size back when it is deactivated.
    it.Release(1);
    it.Press(1, {110, 60});
    // The finger is still down while the object changes its parent and is switched off, and even
    // so the rectangle must return to where it was.
    object.transform().SetParent(&it.Make("{}").transform());
    object.SetActive(false);
    EXPECT_EQ(button.WorldRect(), whole);
}

struct HeardSounds : IButtonSounds {
    void PlayButtonSound(const std::string& sound) override { All += sound + " "; }

    std::string All;
};

TEST(Button, SoundsWhenTheFingerComesAndGoes)
{
    Touchscreen it;
    // Added under the interface, before the container is opened.
    auto& sounds = it.container.Add<HeardSounds, IButtonSounds>();
    auto& button = it.Make(R"({
        "RectTransform": {"size": [50, 20]}, "Image": {},
        "Button": {"sound": "click", "pressSound": "press", "releaseSound": "release"}
    })")
                       .Get<Button>();
    it.container.Open();

    it.Tap({100, 50});
    // exchange() also empties the record, so that each check sees just the sounds since the last
    // one.
    EXPECT_EQ(std::exchange(sounds.All, ""), "press release click ");

    // Leaving the button plays the release sound, but no click.
    it.Press(1, {100, 50});
    // A second finger on the same button adds no sounds: both together give one press and one
    // release.
    it.Press(2, {110, 50});
    it.Move(1, {10, 10});
    it.Move(2, {10, 10});
    it.Release(1);
    it.Release(2);
    EXPECT_EQ(std::exchange(sounds.All, ""), "press release ");

    // A button that isn't interactable itself still sounds when pressed and released, but doesn't
    // click. Under a group that isn't interactable it is silent.
    button.SetInteractable(false);
    it.Tap({100, 50});
    EXPECT_EQ(std::exchange(sounds.All, ""), "press release ");
    it.canvas->object().Add<CanvasGroup>().SetInteractable(false);
    it.Tap({100, 50});
    EXPECT_EQ(sounds.All, "");
}

TEST(Toggle, StaysOnOrOff)
{
    Touchscreen it;
    Object& object = it.Make(R"({
        "Image": {"touchTarget": true}, "Toggle": {"onMark": "mark"}, "children": {"mark": {}}
    })");
    it.container.Open();
    auto& toggle = object.Get<Toggle>();
    const Object& mark = toggle.transform().Find("mark")->object();
    std::vector<bool> heard;
    toggle.Changed.Add([&](bool isOn) { heard.push_back(isOn); });

    EXPECT_FALSE(mark.IsActive());
    it.Tap({100, 50});
    EXPECT_TRUE(toggle.IsOn() && mark.IsActive());
    // ShowOn() changes the state without telling listeners. SetOn() then finds the toggle off
    // already, so it doesn't tell them either, and the tap remains the only change heard.
    toggle.ShowOn(false);
    toggle.SetOn(false);
    EXPECT_FALSE(mark.IsActive());
    EXPECT_EQ(heard, std::vector{true});
}

TEST(Slider, FollowsTheFinger)
{
    Touchscreen it;
    Object& object = it.Make(R"({
        "RectTransform": {"size": [100, 20]}, "Image": {"touchTarget": true},
        "Slider": {"min": 10, "max": 20, "value": 12, "wholeNumbers": true, "fill": "fill", "handle": "handle"},
        "Heard": {},
        "children": {
            "fill": {"RectTransform": {"anchorMin": [0, 0], "anchorMax": [1, 1], "size": [0, 0]}},
            "handle": {}
        }
    })");
    it.container.Open();
    auto& slider = object.Get<Slider>();
    auto& heard = object.Get<Heard>();
    slider.Changed.Add(&heard, &Heard::OnValue);
    const auto width = [&] {
        return dynamic_cast<RectTransform&>(*slider.transform().Find("fill")).Size().x;
    };

    // The slider is 100 wide for values from 10 to 20, so a unit takes 10 pixels, and the value 12
    // fills 20.
    EXPECT_FLOAT_EQ(width(), 20);
    // The slider starts at x = 50, so 84 means 13.4, rounded to 13, and 86 means 13.6, rounded to
    // 14. At 300 the value stops at 20. Releasing reports nothing more.
    it.Press(1, {84, 50});
    it.Move(1, {86, 50});
    it.Move(1, {300, 50});
    it.Release(1);
    EXPECT_EQ(heard.Values, (std::vector<float>{13, 14, 20}));

    // Moves the fill and the handle without calling listeners, so the count below is still 3.
    slider.ShowValue(15);
    EXPECT_FLOAT_EQ(width(), 50);
    EXPECT_FLOAT_EQ(slider.transform().Find("handle")->Position().x, 100);
    object.Add<CanvasGroup>().SetInteractable(false);
    it.Tap({60, 50});
    EXPECT_EQ(heard.Values.size(), 3u);
}

// A view of 100 x 80 on a content that is 280 high.
struct List : Touchscreen {
    // Runs after `view` has been initialized, so the container is opened with the whole list in
    // it.
    List() { container.Open(); }

    ScrollView& view = Make(R"({
        "RectTransform": {"size": [100, 80]}, "Image": {"touchTarget": true},
        "ScrollView": {"content": "content"},
        "children": {
            "content": {"RectTransform": {"anchorMin": [0, 1], "anchorMax": [1, 1], "pivot": [0.5, 1], "size": [0, 280]}}
        }
    })")
                           .Get<ScrollView>();

    // The view reaches from y = 10 to y = 90, so this is 90 at the start of the list and grows as
    // one scrolls on, up to 290 at its end.
    float Top() const { return view.Content().WorldRect().Max.y; }
};

TEST(ScrollView, FollowsTheFingerAndGlidesOn)
{
    List it;
    int told = 0;
    it.view.Scrolled.Add([&](Vec2) { ++told; });
    Touchscreen::Wait(100ms);
    // Resting isn't reported as scrolling.
    EXPECT_EQ(told, 0);
    EXPECT_EQ(it.view.NormalizedPosition().y, 1);

    it.Press(1, {100, 30});
    // The first move only starts the drag. The content then follows from there: 60 - 40 = 20 moves
    // the top from 90 to 110, which is a tenth of the 200 that can be scrolled. The sideways part
    // is ignored.
    it.Move(1, {100, 40});
    it.Move(1, {130, 60});
    EXPECT_FLOAT_EQ(it.Top(), 110);
    EXPECT_FLOAT_EQ(it.view.NormalizedPosition().y, 0.9f);
    EXPECT_EQ(told, 1);
    it.Release(1);
    // Gives the content time to come to rest, so that its place can be compared exactly
    // afterwards.
    Touchscreen::Wait(3s);
    const float rest = it.Top();
    EXPECT_GT(rest, 150);
    Touchscreen::Wait(100ms);
    EXPECT_EQ(it.Top(), rest);
}

TEST(ScrollView, YieldsBeyondItsEndsAndSpringsBack)
{
    List it;
    it.Press(1, {100, 60});
    it.Move(1, {100, 58});
    // The drag is 40 beyond the start of the list. A content that followed fully would have its
    // top at 50; this one yields and stays between 50 and 80.
    it.Move(1, {100, 18});
    EXPECT_LT(it.Top(), 80);
    EXPECT_GT(it.Top(), 50);
    EXPECT_GT(it.view.NormalizedPosition().y, 1.05f);

    // A listener can limit the stretch.
    it.view.Scrolled.Add([&](Vec2) { it.view.SetNormalizedPosition({0, 1.02f}); });
    it.Move(1, {100, 10});
    // 0.02 of the 200 that can be scrolled is 4, so the top is at 90 - 4 = 86.
    EXPECT_FLOAT_EQ(it.Top(), 86);
    // The listener would otherwise hold the content at 1.02 and keep it from springing back.
    it.view.Scrolled.Clear();
    it.Release(1);
    Touchscreen::Wait(1s);
    EXPECT_FLOAT_EQ(it.Top(), 90);

    // At rest it stays within its ends when these change.
    it.view.SetNormalizedPosition({0, 0});
    Touchscreen::Wait(50ms);
    // The content shrinks towards its top, which leaves its lower edge far above that of the view.
    // The view then brings it back to y = 10.
    it.view.Content().SetSize({100, 100});
    Touchscreen::Wait(20ms);
    EXPECT_FLOAT_EQ(it.view.Content().WorldRect().Min.y, 10);
}

TEST(ScrollView, StretchesNoFurtherThanItsTemplateSays)
{
    Touchscreen it;
    const auto& view = it.Make(R"({
        "RectTransform": {"size": [100, 80]}, "Image": {"touchTarget": true},
        "ScrollView": {"content": "content", "mostStretch": 0.02},
        "children": {"content": {"RectTransform": {"size": [100, 480]}}}
    })")
                           .Get<ScrollView>();
    it.container.Open();
    const auto place = [&] { return view.NormalizedPosition().y; };

    it.Press(1, {100, 80});
    it.Move(1, {100, 70});
    // However far the finger goes, the stretch approaches the limit of 0.02 but doesn't reach it.
    it.Move(1, {100, -900});
    EXPECT_GT(place(), 1.018f);
    EXPECT_LT(place(), 1.02f);

    // Nor where it glides against its end.
    it.Move(1, {100, -500});
    it.Move(1, {100, 80});
    it.Release(1);
    float lowest = 1;
    // The content passes its end only for a moment, so its place is sampled after each of the 60
    // steps and not just at the end.
    for (int i = 0; i < 60; ++i) {
        Touchscreen::Wait(16ms);
        lowest = std::min(lowest, place());
    }
    EXPECT_LT(lowest, -0.001f);
    EXPECT_GE(lowest, -0.0201f);
    EXPECT_NEAR(place(), 0, 0.001f);
}

TEST(ScrollView, LeavesTheOtherDirectionToTheOneAroundIt)
{
    List it;
    auto& row = it.MakeTemplate(R"({
        "RectTransform": {"size": [100, 80]}, "Image": {"touchTarget": true},
        "ScrollView": {"content": "cards", "horizontal": true, "vertical": false},
        "children": {"cards": {"RectTransform": {"size": [300, 80]}}}
    })",
                                &it.view.Content())
                    .Get<ScrollView>();
    // Puts the row over the view, so that a touch hits both and the direction of the first move
    // decides which one scrolls.
    row.transform().SetPosition({100, 50, 0});
    Touchscreen::Wait(20ms);

    it.Press(1, {100, 30});
    // This move is mostly vertical, so the outer list takes the drag and the row stays at 0.5,
    // even though the finger then goes 29 to the right.
    it.Move(1, {101, 40});
    it.Move(1, {130, 60});
    EXPECT_FLOAT_EQ(it.Top(), 110);
    EXPECT_EQ(row.NormalizedPosition().x, 0.5f);
    it.Release(1);

    it.Press(1, {100, 80});
    // Now the first move is mostly horizontal. The row follows the next 20 pixels to the left: of
    // 300 - 100 = 200 that is 0.1, added to 0.5.
    it.Move(1, {90, 81});
    it.Move(1, {70, 60});
    EXPECT_FLOAT_EQ(row.NormalizedPosition().x, 0.6f);
}

TEST(ScrollView, FollowsTheMouseWheelOverIt)
{
    List it;
    // Waits a second after turning, so that the movement has died down before the place is
    // checked.
    const auto turn = [](float notches, Vec2 position) {
        InputQueue::TurnWheel({.Position = position, .Notches = notches});
        Touchscreen::Wait(1s);
    };
    turn(-1, {100, 50});
    const float afterOne = it.Top();
    // One notch moves the content by about 0.15 of the view's height, which is 12 pixels.
    EXPECT_NEAR(afterOne, 90 + 0.15f * 80, 2);
    // The view begins at x = 50, so the wheel isn't over it here.
    turn(-1, {10, 50});
    EXPECT_EQ(it.Top(), afterOne);
    it.events.SetEnabled(false);
    turn(-1, {100, 50});
    EXPECT_EQ(it.Top(), afterOne);
    it.events.SetEnabled(true);

    // Far more than the list is long: the wheel stops at the ends and doesn't stretch beyond them.
    turn(-100, {100, 50});
    EXPECT_EQ(it.view.NormalizedPosition().y, 0);
    turn(100, {100, 50});
    EXPECT_EQ(it.view.NormalizedPosition().y, 1);
}

// A name of at most 8 letters.
struct NameField : Touchscreen {
    NameField()
    {
        // Comes before Make(), so that the label finds a default font when it is made.
        Font::SetDefault(&font);
        input = &Make(R"({
            "RectTransform": {"size": [100, 20]}, "Image": {"touchTarget": true}, "Heard": {},
            "TextInput": {"label": "label", "caret": "label/caret", "hint": "hint", "longest": 8},
            "children": {
                "label": {
                    "RectTransform": {"anchorMin": [0, 0], "anchorMax": [1, 1], "size": [0, 0]},
                    "Label": {"size": 20},
                    "children": {"caret": {"RectTransform": {"size": [2, 20]}}}
                },
                "hint": {}
            }
        })")
                     .Get<TextInput>();
        container.Open();
    }
    // The default font points to a member of this object, so it is reset while that still exists.
    ~NameField() { Font::SetDefault(nullptr); }

    void Press(Key key)
    {
        // Both events are queued before a frame runs, so a key that goes down and up between two
        // frames must still count.
        InputQueue::PressKey(key);
        InputQueue::ReleaseKey(key);
        Frame::Run(16ms);
        Frame::Run(16ms);
    }
    void Type(std::string_view text)
    {
        InputQueue::Type(text);
        Frame::Run(16ms);
    }
    Vec2 Caret() const { return Vec2(input->transform().Find("label/caret")->Position()); }

    Font font{testing::ReadContent(
        "node_modules/@expo-google-fonts/lilita-one/400Regular/LilitaOne_400Regular.ttf")};
    // A pointer and not a reference, because it can only be set in the constructor's body, after
    // the default font.
    TextInput* input;
};

TEST(TextInput, TakesWhatIsTypedWhileItIsTouched)
{
    NameField it;
    std::vector<std::string> heard;
    it.input->Changed.Add([&](const std::string& text) { heard.push_back(text); });
    it.input->Submitted.Add([&](const std::string& text) { heard.push_back(text + "!"); });

    // Nothing has the focus yet, so this letter is lost.
    it.Type("a");
    it.Tap({100, 50});
    it.Type("Zo\u00eb");
    // Moves the caret before the last letter. The "o" goes in there, the two Backspaces remove the
    // letters to its left, and the first Delete removes the one to its right. The second Delete
    // finds nothing, so no change is reported.
    it.Press(Key::Left);
    it.Type("o");
    it.Press(Key::Backspace);
    it.Press(Key::Backspace);
    it.Press(Key::Delete);
    it.Press(Key::Delete);
    it.Press(Key::Home);
    // With "Z" already there, seven of the nine digits fit into the limit of 8.
    it.Type("123456789");
    EXPECT_FALSE(it.input->transform().Find("hint")->object().IsActive());
    // Enter submits the text and ends the input, so the "b" after it isn't heard.
    it.Press(Key::Enter);
    it.Type("b");
    EXPECT_EQ(heard, (std::vector<std::string>{"Zo\u00eb", "Zoo\u00eb", "Zo\u00eb", "Z\u00eb", "Z",
                                               "1234567Z", "1234567Z!"}));

    it.Tap({100, 50});
    EXPECT_TRUE(it.input->IsFocused());
    // The field ends at y = 60, so this tap misses it and takes the focus away.
    it.Tap({100, 80});
    EXPECT_EQ(TextInput::Focused(), nullptr);
}

TEST(TextInput, KeepsTheCaretInSight)
{
    NameField it;
    it.input->ShowText("WWWWWW");
    // The field begins at x = 50. A touch 15 to the right of that is nearer to the end of the
    // first W than to its start, so the caret goes behind it.
    it.Tap({65, 50});
    const float letter = 20 * it.font.Find(U'W').Advance;
    EXPECT_NEAR(it.Caret().x, 50 + letter, 3);

    // The text is wider than the field, so it is shifted until the caret lies exactly on the right
    // edge. Home shifts it back to the left edge.
    it.Press(Key::End);
    EXPECT_FLOAT_EQ(it.Caret().x, 150);
    it.Press(Key::Home);
    EXPECT_FLOAT_EQ(it.Caret().x, 50);
}

} // namespace
} // namespace engine
