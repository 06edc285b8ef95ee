/*
 * Checks how canvases scale, lay out, draw and find touches, mostly on a screen of 8 x 4 pixels.
 * Scene places tinted images by their rectangles, and the tests compare the picture, written as
 * one letter per pixel with the top row first, and the names of the objects hit. Since y points
 * upwards, the last row of a picture is the one at y = 0.
 */
#include "engine/ui/Canvas.h"

#include "engine/Frame.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/Template.h"
#include "engine/testing/Picture.h"
#include "engine/testing/Touchscreen.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ParticleGraphic.h"
#include "engine/ui/SafeArea.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace engine {
namespace {

using testing::Draw;

constexpr Color Red{1, 0, 0}, Green{0, 1, 0}, Blue{0, 0, 1};

// A screen of 8 x 4 pixels with areas that touches hit.
struct Scene {
    // Fits the canvas to the screen at once, because Add() needs the final rectangle of the
    // parent.
    Scene() { Canvas::Prepare(); }

    // Turns the rectangle into anchors, which are fractions of the parent's size. A button at (1,
    // 1) to (4, 3) in a panel of 6 x 4 gets the anchors (1/6, 1/4) and (2/3, 3/4). Anchors above 1
    // let a child stick out. The parent must be a RectTransform, or the cast throws, and mustn't
    // have an empty side.
    Image& Add(const char* name, Transform& parent, const Rect& pixels, const Color& tint)
    {
        auto& image = Object::Make<Image>(container, name, &parent);
        image.SetTint(tint);
        image.SetTouchTarget(true);
        const Rect parentPixels = dynamic_cast<RectTransform&>(parent).WorldRect();
        image.Rectangle().Fill();
        image.Rectangle().SetAnchors((pixels.Min - parentPixels.Min) / parentPixels.Size(),
                                     (pixels.Max - parentPixels.Min) / parentPixels.Size());
        return image;
    }

    // Lists the topmost first. A space follows each name, so the expected strings end with one
    // too.
    std::string HitsAt(Vec2 position)
    {
        std::vector<Canvas::Hit> hits;
        Canvas::FindHits(position, hits);
        std::string names;
        for (const Canvas::Hit& hit : hits)
            names += hit.graphic->object().Name() + " ";
        return names;
    }

    // Opened before the canvas is made, which takes the size of the screen.
    bool isOpen = (testing::OpenScreen(8, 4), true);
    // Has to be declared before `canvas`, which is made in it.
    Container container;
    Canvas& canvas = Object::Make<Canvas>(container, "canvas");
};

TEST(Canvas, ScalesFromItsReferenceSize)
{
    // The fifth case shows that the two sides are blended by their geometric mean: 321 / 1284 is
    // 0.25 and 1389 / 2778 is 0.5, which gives the root of 0.125 and not 0.375. The last one shows
    // that a match above 1 counts as 1.
    const struct {
        Vec2 screen;
        float match, scale;
    } cases[] = {
        {{1284, 2778}, 0,    1                },
        {{642, 1389},  0.7f, 0.5f             },
        {{1284, 1389}, 0,    1                },
        {{1284, 1389}, 1,    0.5f             },
        {{321, 1389},  0.5f, std::sqrt(0.125f)},
        {{1284, 1389}, 7,    0.5f             },
    };
    for (const auto& [screen, match, scale] : cases)
        EXPECT_FLOAT_EQ(Canvas::ScaleFor(screen, match), scale)
            << screen.x << " " << screen.y << " " << match;
}

TEST(Canvas, FollowsAnotherSideOfSquatScreens)
{
    testing::Touchscreen it;
    const auto& canvas = it.MakeTemplate(R"({
        "Canvas": {"reference": [100, 200], "squatBelow": 1.8, "squatMatch": 1}
    })",
                                         nullptr)
                             .Get<Canvas>();
    // The limit is 1.8 * 100 = 180, and a height of exactly 180 isn't below it, so the width still
    // decides: 100 / 100 = 1.
    Screen::Resize(100, 180);
    Canvas::Prepare();
    EXPECT_EQ(canvas.ScaleFactor(), 1);
    // 150 is below 180, so the height decides: 150 / 200 = 0.75.
    Screen::Resize(100, 150);
    Canvas::Prepare();
    EXPECT_EQ(canvas.ScaleFactor(), 0.75f);
}

TEST(Canvas, DrawsItsTreeAndFindsWhatATouchHits)
{
    Scene it;
    Image& panel = it.Add("panel", it.canvas.transform(),
                          {
                              {0, 0},
                              {6, 4}
    },
                          Red);
    Image& button = it.Add("button", panel.transform(),
                           {
                               {1, 1},
                               {4, 3}
    },
                           Green);
    Image& badge = it.Add("badge", button.transform(),
                          {
                              {3, 2},
                              {5, 4}
    },
                          Blue);
    it.Add("blocker", it.canvas.transform(),
           {
               {4, 0},
               {8, 2}
    },
           White);
    EXPECT_EQ(Draw(Screen::TakePicture()), "RRRBBR..\n"
                                           "RGGBBR..\n"
                                           "RGGGWWWW\n"
                                           "RRRRWWWW\n");
    EXPECT_EQ(it.HitsAt({3.5f, 2.5f}), "badge button panel ");
    // The blocker is a later sibling of the panel and so lies above it.
    EXPECT_EQ(it.HitsAt({4.5f, 1.5f}), "blocker panel ");

    // A mask cuts off what sticks out, for touches too; groups fade and let touches through.
    button.object().Add<RectMask>();
    auto& group = badge.object().Add<CanvasGroup>();
    // The badge reaches to x = 5, but its masked parent ends at x = 4, so this point now misses
    // both.
    EXPECT_EQ(it.HitsAt({4.5f, 2.5f}), "panel ");
    group.SetBlocksTouches(false);
    EXPECT_EQ(it.HitsAt({3.5f, 2.5f}), "button panel ");
    group.SetAlpha(0.25f);
    // What is left of the badge is a quarter blue over green, which reads as G.
    EXPECT_EQ(Draw(Screen::TakePicture()), "RRRRRR..\n"
                                           "RGGGRR..\n"
                                           "RGGGWWWW\n"
                                           "RRRRWWWW\n");

    // A canvas inside another one can lie above later siblings if it overrides the sorting.
    auto& lifted = panel.object().Add<Canvas>();
    // The sorting order alone changes nothing; it counts once the canvas overrides the sorting.
    lifted.SetSortingOrder(1);
    EXPECT_EQ(it.HitsAt({4.5f, 1.5f}), "blocker panel ");
    lifted.SetOverridesSorting(true);
    EXPECT_EQ(it.HitsAt({4.5f, 1.5f}), "panel blocker ");
    // Disabling the inner canvas takes the panel and everything below it out of the picture, not
    // just its sorting.
    lifted.SetEnabled(false);
    EXPECT_EQ(Draw(Screen::TakePicture()), "........\n"
                                           "........\n"
                                           "....WWWW\n"
                                           "....WWWW\n");
}

TEST(Canvas, FollowsTheScreenAndItsSafeArea)
{
    Scene it;
    auto& area = Object::Make<SafeArea>(it.container, "area", &it.canvas.transform());
    area.Rectangle().Fill();
    // The insets are in the order left, bottom, right, top: on a height of 8, the area then
    // reaches from y = 1 to y = 6.
    Screen::SetSafeInsets({0, 1, 0, 2});
    Screen::Resize(16, 8);
    Canvas::Prepare();
    EXPECT_EQ(it.canvas.Rectangle().WorldRect(), (Rect{
                                                     {0,  0},
                                                     {16, 8}
    }));
    EXPECT_EQ(area.Rectangle().WorldRect(), (Rect{
                                                {0,  1},
                                                {16, 6}
    }));

    // In the world, too, where others decide how large the canvas is.
    it.canvas.SetSpace(Canvas::Space::World);
    // The canvas keeps its 16 x 8, while the area inside it still follows the new inset on the
    // left.
    Screen::SetSafeInsets({4, 0, 0, 0});
    Canvas::Prepare();
    EXPECT_EQ(area.Rectangle().WorldRect(), (Rect{
                                                {4,  0},
                                                {16, 8}
    }));
    // The insets belong to the screen and not to the scene, so they would carry over into later
    // tests.
    Screen::SetSafeInsets(Vec4(0));
}

TEST(Canvas, LiesInTheWorldOfACamera)
{
    Scene it;
    auto& camera = Object::Make<Camera>(it.container, "camera");
    // Half the height of the view, so that 4 pixels show 2 units. The camera sees x from 8 to 12
    // and y from -1 to 1.
    camera.SetSize(1);
    camera.transform().SetPosition({10, 0, 0});
    it.canvas.SetSpace(Canvas::Space::World);
    it.canvas.Rectangle().SetSize({2, 2});
    it.canvas.transform().SetPosition({10, 0, 0});
    // Rectangles are in world units here. The panel covers the pixels from (2, 0) to (6, 2), and
    // the mask cuts the button down to the right half of it.
    Image& panel = it.Add("panel", it.canvas.transform(),
                          {
                              {9,  -1},
                              {11, 0 }
    },
                          Red);
    it.Add("button", panel.transform(),
           {
               {10, -1  },
               {13, 0.5f}
    },
           Green);
    panel.object().Add<RectMask>();
    EXPECT_EQ(Draw(Screen::TakePicture()), "........\n"
                                           "........\n"
                                           "..RRGG..\n"
                                           "..RRGG..\n");
    // This pixel is (10.25, -0.25) in the world, which lies inside both.
    EXPECT_EQ(it.HitsAt({4.5f, 1.5f}), "button panel ");
}

// Knows where it lay when it was drawn.
class Witness : public Graphic {
public:
    void Draw(DrawList&, const Context&) override { DrawnAt = Rectangle().WorldRect(); }

    Rect DrawnAt;
};
REGISTER_COMPONENT(Witness, Graphic);

// Resizing the canvas makes its layout move the witness. The first check proves that it was drawn
// in a new place, the second that no layout came after the drawing, which would leave DrawnAt out
// of date.
TEST(Canvas, IsLaidOutBeforeACameraDrawsIt)
{
    Scene it;
    Object::Make<Camera>(it.container, "camera").SetSize(2);
    it.canvas.SetSpace(Canvas::Space::World);
    it.canvas.transform().SetPosition(Vec3(0));
    it.canvas.Rectangle().SetSize({2, 2});
    it.canvas.object().Add<HorizontalLayout>();
    auto& witness = Object::Make<Witness>(it.container, "witness", &it.canvas.transform());
    witness.Rectangle().SetSize({1, 1});
    Frame::Run(16ms);
    const Rect before = witness.Rectangle().WorldRect();

    it.canvas.Rectangle().SetSize({3, 3});
    Frame::Run(16ms);
    Screen::TakePicture();
    EXPECT_NE(witness.DrawnAt, before);
    EXPECT_EQ(witness.DrawnAt, witness.Rectangle().WorldRect());
}

TEST(ParticleGraphic, FadesAndIsCutOffLikeItsNeighbours)
{
    Scene it;
    it.canvas.object().Add<CanvasGroup>().SetAlpha(0.75f);
    Image& box = it.Add("box", it.canvas.transform(),
                        {
                            {0, 0},
                            {4, 4}
    },
                        Blue);
    box.object().Add<RectMask>();
    // The template names no assets, so a source that finds nothing will do.
    struct : AssetSource {
        void* FindAsset(TypeTag, std::string_view) override { return nullptr; }
    } noAssets;
    const Template sparks("sparks", nlohmann::ordered_json::parse(R"({"ParticleGraphic": {
        "color": "#FFFF00", "effect": {"automatic": true, "bursts": [{}], "speed": 0, "size": 4}
    }})"),
                          noAssets);
    auto& particles = sparks.Make<ParticleGraphic>(it.container, &box.transform());
    // A particle of size 4 around (4, 2) covers x from 2 to 6. The mask ends at 4, so two columns
    // of it remain.
    particles.transform().SetPosition({4, 2, 0});
    // Cancels the scale of the canvas, so that one unit of the effect is one pixel.
    particles.transform().SetLocalScale(1 / it.canvas.ScaleFactor());
    Frame::Run(16ms);
    EXPECT_EQ(Draw(Screen::TakePicture()), "BBYY....\n"
                                           "BBYY....\n"
                                           "BBYY....\n"
                                           "BBYY....\n");
}

} // namespace
} // namespace engine
