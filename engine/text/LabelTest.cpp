/*
 * Tests a label on a canvas from its text to what is drawn: pixels of the screen for the order of
 * the layers, vertices of a draw list for glyphs and tints, and the text itself for terms and
 * counting. The fixture builds a new scene for each test, with Localization added before the
 * container opens. Tests that depend on time move it on with Frame::Run().
 */
#include "engine/text/Label.h"

#include "engine/Frame.h"
#include "engine/scene/Object.h"
#include "engine/testing/Content.h"
#include "engine/testing/Picture.h"
#include "engine/text/Font.h"
#include "engine/ui/Canvas.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

using testing::At;
using testing::Pixel;

constexpr Color Red{1, 0, 0}, Blue{0, 0, 1};

// The font comes first among the members and is therefore destroyed last, after the container
// whose labels use it.
struct LabelTest : ::testing::Test {
    Font font{testing::ReadContent(
        "node_modules/@expo-google-fonts/lilita-one/400Regular/LilitaOne_400Regular.ttf")};
    Container container;
    Localization& localization = container.Add<Localization>();
    Label* label = nullptr;

    LabelTest()
    {
        Font::SetDefault(&font);
        container.Open();
        Canvas& canvas = Object::Make<Canvas>(container, "canvas");
        label = &Object::Make<Label>(container, "label", &canvas.transform());
        label->Rectangle().Fill();
    }
};

TEST_F(LabelTest, DrawsLettersAboveTheirOutlineAndShadow)
{
    // A canvas unit is a pixel.
    testing::OpenScreen(1284, 300);
    label->SetText("I");
    label->SetFontSize(200);
    label->SetTint(Red);
    label->SetLook({
        .OutlineWidth = 0.05f, .OutlineColor = White, .ShadowOffset = {0, -0.2f},
                .ShadowColor = Blue
    });
    const Screen::Picture picture = Screen::TakePicture();

    // The capital stands in the middle.
    const int half = static_cast<int>(font.Lines().CapitalHeight * 200 / 2);
    // At size 200 the outline is 0.05 * 200 = 10 pixels wide and the shadow lies 0.2 * 200 = 40
    // pixels lower. So 5 pixels from the letter is outline, 14 above it is empty, and 30 below it
    // is shadow. Rows count downwards.
    EXPECT_EQ(At(picture, 642, 150), (Pixel{255, 0, 0}));
    EXPECT_EQ(At(picture, 642, 150 - half - 14), Pixel());
    EXPECT_EQ(At(picture, 642, 150 - half - 5), (Pixel{255, 255, 255}));
    EXPECT_EQ(At(picture, 642, 150 + half + 5), (Pixel{255, 255, 255}));
    EXPECT_EQ(At(picture, 642, 150 + half + 30), (Pixel{0, 0, 255}));

    label->SetVisibleCharacters(0);
    EXPECT_EQ(At(Screen::TakePicture(), 642, 150), Pixel());
}

// Its glyphs are told apart by their places in the atlas.
TEST_F(LabelTest, DrawsNewGlyphsOnlyWhenItRests)
{
    // Each call draws once, so two calls with the same scale are two draws in a row without a
    // change.
    const auto glyphAt = [&](float scale) {
        label->transform().SetLocalScale(scale);
        DrawList list;
        label->Draw(list, {.Order = {.View = DrawOrder::ScreenView}});
        return list.Vertices().front().Uv;
    };
    label->SetText("A");
    // The first draw goes by the resting scale, which leaves out the label's own 0.1. That is why
    // the glyph is the same one as at rest with scale 1 below.
    const Vec2 usual = glyphAt(0.1f);
    for (const float scale : {0.5f, 1.2f, 2.0f})
        EXPECT_EQ(glyphAt(scale), usual);
    // The loop ended with 2, so this is the second draw at that scale and the label counts as
    // resting.
    EXPECT_NE(glyphAt(2), usual);
    glyphAt(1);
    EXPECT_EQ(glyphAt(1), usual);
}

TEST_F(LabelTest, CanBeSeenInGreys)
{
    label->SetText("A");
    label->SetTint(Red);
    label->SetSaturation(0);
    DrawList list;
    label->Draw(list, {.Order = {.View = DrawOrder::ScreenView}});
    // Red weighs 0.299 in the brightness: 0.299 * 255 is about 76. The alpha stays.
    EXPECT_EQ(list.Vertices().back().Tint, (std::array<std::uint8_t, 4>{76, 76, 76, 255}));
}

TEST_F(LabelTest, MovedLettersStayUntilTheTextChanges)
{
    label->SetText("AB");
    const Vec2 place = label->Layout().Vertices()[0];
    label->Layout().Vertices()[0] = Vec2(7);
    // Neither the same text nor another tint may lay the letters out again, or an animation that
    // moves them would be undone.
    label->SetText("AB");
    label->SetTint(Red);
    EXPECT_EQ(label->Layout().Vertices()[0], Vec2(7));
    EXPECT_EQ(label->LayOutAnew().Vertices()[0], place);

    label->Layout().Vertices()[0] = Vec2(7);
    label->SetText("A");
    EXPECT_NE(label->Layout().Vertices()[0], Vec2(7));
}

TEST_F(LabelTest, TermsFollowTheLanguage)
{
    label->SetTerm("play");
    EXPECT_EQ(label->Text(), "play");
    localization.Add(TextTable({.Content = R"({"play": {"english": "Play", "turkish": "Oyna"}})"}));
    EXPECT_EQ(label->Text(), "Play");
    localization.SetLanguage("turkish");
    EXPECT_EQ(label->Text(), "Oyna");

    // A plain text replaces the term, so the change of language below must leave it alone.
    label->SetText("12");
    localization.SetLanguage("english");
    EXPECT_EQ(label->Text(), "12");
}

TEST_F(LabelTest, Counts)
{
    Tween counter = label->Count(0, 2000, 100ms, {.Prefix = "x", .Suffix = "/9"}).SetEase(Ease::Linear);
    Frame::Run(50ms);
    // Half of the time with a linear ease is half of the way, 1000, written with the language's
    // separator.
    EXPECT_EQ(label->Text(), "x1,000/9");
    Frame::Run(50ms);
    EXPECT_EQ(label->Text(), "x2,000/9");
    EXPECT_FALSE(counter.IsPlaying());

    label->SetText("four");
    label->Count(0, 100, 100ms);
    // The label is the tween's target. Killed before a frame has run, the count has not written
    // anything yet.
    Tween::Kill(label);
    Frame::Run(50ms);
    EXPECT_EQ(label->Text(), "four");
}

} // namespace
} // namespace engine
