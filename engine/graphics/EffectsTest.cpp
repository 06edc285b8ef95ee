/*
 * Checks the mask, hole overlay, line and trail as components seen through a real camera. Each
 * test builds an EffectsScene, adds objects to its container and compares pictures of 8 x 4
 * pixels. World x from -4 to 4 becomes columns 0 to 7, and y from 2 down to -2 becomes the four
 * rows.
 */
#include "engine/Frame.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/HoleOverlay.h"
#include "engine/graphics/LineRenderer.h"
#include "engine/graphics/SpriteMask.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/TrailRenderer.h"
#include "engine/scene/Transform.h"
#include "engine/testing/Picture.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

using testing::Draw;

// A camera that sees 8 x 4 units, a pixel each.
struct EffectsScene {
    EffectsScene()
    {
        testing::OpenScreen(8, 4);
        // Half the height of the view: 2 units up and 2 down make the 4 rows.
        camera.SetSize(2);
    }
    // The background belongs to the Screen and would outlast the test that changed it.
    ~EffectsScene() { Screen::SetBackground(Black); }

    template <class T> T& Add() { return Object::Make(container, "object").Add<T>(); }

    // Has to stand before the camera, whose initializer already makes an object in it.
    Container container;
    Camera& camera = Add<Camera>();
};

TEST(SpriteMask, HidesWhatIsBeyondItsCells)
{
    EffectsScene it;
    const std::uint8_t cells[] = {0, 0, 0, 255, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 255};
    const Texture texture(2, 2, cells, Filter::Nearest);
    const Sprite sprite{
        .texture = &texture, .Size = {2, 2},
             .PixelsPerUnit = 1
    };
    auto& mask = it.Add<SpriteMask>();
    mask.SetSprite(&sprite);
    // Makes the mask 4 x 4 units, so that each of its texels covers 2 x 2 pixels in columns 2 to
    // 5.
    mask.transform().SetLocalScale(2);

    const Sprite square{
        .Size = {8, 4},
          .PixelsPerUnit = 1
    };
    auto& item = it.Add<SpriteRenderer>();
    item.SetSprite(&square);
    item.SetMask(MaskInteraction::VisibleInsideMask);
    EXPECT_EQ(Draw(Screen::TakePicture()), "..WW....\n"
                                           "..WW....\n"
                                           "....WW..\n"
                                           "....WW..\n");
}

TEST(HoleOverlay, OpensAroundAPoint)
{
    EffectsScene it;
    Screen::SetBackground(White);
    auto& overlay = it.Add<HoleOverlay>();
    // The hole has size 0 at first, so the black overlay covers all of the white background.
    EXPECT_EQ(Draw(Screen::TakePicture()), "........\n........\n........\n........\n");

    overlay.SetHolePosition({1, 0});
    overlay.SetHoleSize(1.2f);
    // The nearest pixel centres are 0.71 away from the hole's centre and clear, the next ones 1.58
    // and dark.
    EXPECT_EQ(Draw(Screen::TakePicture()), "........\n"
                                           "....WW..\n"
                                           "....WW..\n"
                                           "........\n");
    overlay.SetHoleAlpha(0.3f);
    // The overlay keeps an alpha of 0.7 inside the hole, so 0.3 * 255 of the white comes through,
    // rounded to 77.
    EXPECT_EQ(testing::At(Screen::TakePicture(), 4, 1), (testing::Pixel{77, 77, 77}));
}

TEST(LineRenderer, BendsWithoutGaps)
{
    EffectsScene it;
    auto& line = it.Add<LineRenderer>();
    line.SetWidth(1);
    line.SetPoints({
        {-4, -0.5f}
    });
    EXPECT_EQ(Draw(Screen::TakePicture()), "........\n........\n........\n........\n");
    line.SetPoints({
        {-4,   -0.5f},
        {0.5f, -0.5f},
        {0.5f, 2    }
    });
    // The bend lies on the centre of column 4 in the third row, a pixel that both parts have to
    // fill together.
    EXPECT_EQ(Draw(Screen::TakePicture()), "....W...\n"
                                           "....W...\n"
                                           "WWWWW...\n"
                                           "........\n");
}

TEST(TrailRenderer, ShowsTheLastWay)
{
    EffectsScene it;
    auto& trail = it.Add<TrailRenderer>();
    trail.SetTime(0.25s);
    trail.SetColors({
        Color{1, 0, 0}
    });
    const auto moveTo = [&](const Vec3& position) {
        trail.transform().SetPosition(position);
        Frame::Run(100ms);
    };
    for (const float x : {-4, -2, 0, 2, 4})
        moveTo({x, 0.5f, 0});
    // Two steps take 0.2 s and a third would exceed the 0.25 s, so only the way from x = 0 to 4 is
    // left.
    EXPECT_EQ(Draw(Screen::TakePicture()), "........\n"
                                           "....RRRR\n"
                                           "........\n"
                                           "........\n");
    trail.Clear();
    // Without the Clear() this jump back from x = 4 would draw a line.
    moveTo({0, 0.5f, 0});
    EXPECT_EQ(Draw(Screen::TakePicture()), "........\n........\n........\n........\n");
}

} // namespace
} // namespace engine
