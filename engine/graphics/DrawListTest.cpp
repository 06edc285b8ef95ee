/*
 * Checks pixel by pixel what a DrawList shows: order, clipping, colours, fading groups and the
 * mask. Each test puts a function into `scene`, which the source attached to the Screen runs to
 * fill the list for a picture. The fixture empties `scene` afterwards, because it may refer to
 * local variables of the test. Areas are in pixels with y upwards, while expected pictures are
 * written from the top row down.
 */
#include "engine/graphics/DrawList.h"

#include "engine/graphics/Texture.h"
#include "engine/testing/Picture.h"

#include <functional>
#include <gtest/gtest.h>

namespace engine {
namespace {

using testing::At;
using testing::Draw;
using testing::Pixel;

constexpr Color Red{1, 0, 0}, Green{0, 1, 0}, Blue{0, 0, 1};

// Draws the picture of the running test.
std::function<void(DrawList&)> scene;
// Attached once for the whole program, not per test. With an empty `scene` it adds nothing to a
// picture.
[[maybe_unused]] const bool isAttached = Screen::AttachSource([](DrawList& list) {
    if (scene)
        scene(list);
});

struct DrawListTest : ::testing::Test {
    // The expected pictures have three rows of six letters because of this size.
    DrawListTest() { testing::OpenScreen(6, 3); }
    ~DrawListTest() override { scene = {}; }
};

struct Look {
    Color Tint = White;
    Glow glow;
    MaskInteraction Mask = MaskInteraction::None;
    bool IsAdditive = false;
    const Texture* texture = nullptr;
    // A test that sets Order replaces this value whole and has to repeat ScreenView. Otherwise
    // View falls back to 0 and the area no longer means pixels.
    DrawOrder Order{.View = DrawOrder::ScreenView};
    std::optional<Rect> Clip;
};

// The identity matrix leaves the area where it is, and Uv from 0 to 1 shows the whole texture
// once.
void Add(DrawList& list, const Rect& area, const Look& look)
{
    list.AddSprite(
        {
            .texture = look.texture, .Order = look.Order, .Clip = look.Clip
    },
        area, {{0, 0}, {1, 1}}, glm::mat4(1), Vertex::Pack(look.Tint, look.IsAdditive),
        Vertex::Pack(look.glow, look.Mask));
}

TEST_F(DrawListTest, FollowsTheOrder)
{
    scene = [](DrawList& list) {
        Add(list,
            {
                {3, 0},
                {6, 2}
        },
            {.Tint = Red, .Order = {.View = DrawOrder::ScreenView, .Layer = 1}});
        Add(list,
            {
                {0, 0},
                {4, 1}
        },
            {.Tint = Green, .Order = {.View = DrawOrder::ScreenView, .Order = 7}});
        Add(list,
            {
                {0, 0},
                {2, 3}
        },
            {.Tint = Blue, .Order = {.View = DrawOrder::ScreenView, .Order = -7}});
        // Equal ones lie as they came, and a lower view lies below everything.
        Add(list,
            {
                {1, 0},
                {2, 3}
        },
            {.Tint = White, .Order = {.View = DrawOrder::ScreenView, .Order = -7}});
        // The identity takes -1..1 as the whole screen, so the quad fills it. Its layer 5 doesn't
        // lift it, because view 0 is compared with 1000 first.
        list.SetView(0, glm::mat4(1));
        Add(list,
            {
                {-1, -1},
                {1,  1 }
        },
            {.Tint = {1, 1, 0}, .Order = {.View = 0, .Layer = 5}});
    };
    // Green and red meet in the fourth pixel of the bottom row: layer 1 beats order 7, so it is
    // red.
    EXPECT_EQ(Draw(Screen::TakePicture()), "BWYYYY\n"
                                           "BWYRRR\n"
                                           "GGGRRR\n");
}

TEST_F(DrawListTest, ClipsAndKeepsPicturesUpright)
{
    // The first row in memory, red and green, is the upper one on the screen.
    const std::uint8_t pixels[] = {255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 255, 255, 255, 255};
    Texture texture(2, 2, pixels, Filter::Nearest);
    scene = [&](DrawList& list) {
        Add(list,
            {
                {0, 0},
                {2, 2}
        },
            {.texture = &texture});
        // At 4 x 4 pixels each texel covers 2 x 2. The clip leaves columns 3 and 4 and rows 1 and
        // 2, which is one pixel of each texel.
        Add(list,
            {
                {2, 0},
                {6, 4}
        },
            {.texture = &texture, .Clip = Rect{{3, 1}, {5, 3}}});
    };
    EXPECT_EQ(Draw(Screen::TakePicture()), "...RG.\n"
                                           "RG.BW.\n"
                                           "BW....\n");

    const std::uint8_t yellow[] = {255, 255, 0, 255};
    // Replaces the green texel: y 0 is the upper row here too.
    texture.Write(1, 0, 1, 1, yellow);
    EXPECT_EQ(At(Screen::TakePicture(), 1, 1), (Pixel{255, 255, 0}));
}

TEST_F(DrawListTest, MixesColours)
{
    const Color dim{0.4f, 0.2f, 0.2f};
    // Each look lies over blue. An additive tint is stored with alpha 0, so blue keeps its 255.
    // Brightness 9 is limited to 1 before the tint, which gives 0.4 * 255 = 102. Contrast works
    // around one half: (0.75 - 0.5) * 0.5 + 0.5 = 0.625, which is 159.
    const struct {
        const char* name;
        Look look;
        Pixel result;
    } cases[] = {
        {"half seen over blue",   {.Tint = Red.WithAlpha(0.5f)},                              {128, 0, 128}  },
        {"additive",              {.Tint = Red.WithAlpha(0.5f), .IsAdditive = true},          {128, 0, 255}  },
        {"greyscale",             {.Tint = White, .glow = {.Saturation = 0}},                 {255, 255, 255}},
        {"tint after the glow",   {.Tint = dim, .glow = {.Brightness = 0.5f}},                {51, 26, 26}   },
        {"brightness is limited", {.Tint = dim, .glow = {.Brightness = 9}},                   {102, 51, 51}  },
        {"contrast",              {.glow = {.Brightness = 0.75f, .Contrast = 0.5f}},          {159, 159, 159}},
        {"outside of no mask",    {.Tint = Red, .Mask = MaskInteraction::VisibleOutsideMask}, {255, 0, 0}    },
        {"inside of no mask",     {.Tint = Red, .Mask = MaskInteraction::VisibleInsideMask},  {0, 0, 255}    },
    };
    for (const auto& [name, look, result] : cases) {
        SCOPED_TRACE(name);
        scene = [&](DrawList& list) {
            Add(list,
                {
                    {0, 0},
                    {6, 3}
            },
                {.Tint = Blue});
            Add(list,
                {
                    {0, 0},
                    {6, 3}
            },
                look);
        };
        EXPECT_EQ(At(Screen::TakePicture(), 3, 1), result);
    }
}

TEST_F(DrawListTest, WhatFadesTogetherDoesNotShowThroughItself)
{
    scene = [](DrawList& list) {
        const auto add = [&list](float from, float to, const Color& color, std::int16_t group) {
            Add(list,
                {
                    {from, 0},
                    {to,   3}
            },
                {.Tint = color, .Order = {.View = DrawOrder::ScreenView, .FadeGroup = group}});
        };
        add(0, 6, Blue, 0);
        const std::int16_t group = list.AddFadeGroup(0.5f);
        add(0, 4, Red, group);
        add(2, 5, Green, group);
    };
    const Screen::Picture picture = Screen::TakePicture();
    EXPECT_EQ(At(picture, 1, 1), (Pixel{128, 0, 128}));
    // Green hides red inside the group, and only then is the result mixed half and half with blue.
    // Fading each quad by itself would leave some red: 64, 128, 64.
    EXPECT_EQ(At(picture, 3, 1), (Pixel{0, 128, 128}));
    EXPECT_EQ(At(picture, 5, 1), (Pixel{0, 0, 255}));
}

TEST_F(DrawListTest, MaskLiesInTheWorld)
{
    const std::uint8_t pixels[] = {0, 0, 0, 255, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 255};
    const Texture cells(2, 2, pixels, Filter::Nearest);
    scene = [&](DrawList& list) {
        // Each texel covers 2 x 1 pixels of the area. The opaque ones lie at the upper left,
        // columns 1 and 2, and at the lower right, columns 3 and 4. The top row of the screen is
        // beyond the area and counts as outside.
        list.SetMask({
            .texture = &cells, .Uv = {{0, 0}, {1, 1}},
                 .Area = {{1, 0}, {5, 2}}
        });
        Add(list,
            {
                {0, 0},
                {6, 3}
        },
            {.Tint = Red, .Mask = MaskInteraction::VisibleInsideMask});
        Add(list,
            {
                {0, 0},
                {6, 3}
        },
            {.Tint = Green, .Mask = MaskInteraction::VisibleOutsideMask});
    };
    EXPECT_EQ(Draw(Screen::TakePicture()), "GGGGGG\n"
                                           "GRRGGG\n"
                                           "GGGRRG\n");
}

} // namespace
} // namespace engine
