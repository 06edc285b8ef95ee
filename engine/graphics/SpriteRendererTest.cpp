/*
 * Draws small scenes on a screen of 8 x 4 pixels and compares the picture, one letter a pixel and
 * a dot where nothing is drawn, with the expected one. Scene opens the screen, builds the camera
 * and the sprite, and hands out that sprite as the asset source of the template test. Each test
 * makes its own Scene, fills it and then takes the picture or reads the component back.
 */
#include "engine/graphics/SpriteRenderer.h"

#include "engine/graphics/Camera.h"
#include "engine/scene/Template.h"
#include "engine/scene/Transform.h"
#include "engine/testing/Picture.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace engine {
namespace {

using testing::Draw;

// A camera that sees 8 x 4 units, a pixel each, and a picture of 2 x 2 pixels.
struct Scene : AssetSource {
    // The size is half the height seen: y runs from -2 to 2 and x from -4 to 4 around the camera.
    Scene() { camera.SetSize(2); }

    // The name and type asked for are ignored, so a template that uses a Scene may only refer to
    // sprites.
    void* FindAsset(TypeTag, std::string_view) override { return &sprite; }

    SpriteRenderer& Add(const Vec3& position)
    {
        Object& object = Object::Make(container, "sprite");
        object.transform().SetPosition(position);
        auto& renderer = object.Add<SpriteRenderer>();
        renderer.SetSprite(&sprite);
        return renderer;
    }

    // Opened before the texture is made, which has no pixels without a screen.
    bool isOpen = (testing::OpenScreen(8, 4), true);
    // The order of the members matters: the camera's object is made in the container, and the
    // texture needs the open screen and the pixels.
    Container container;
    Camera& camera = Object::Make(container, "camera").Add<Camera>();
    // Red and green above blue and white, so an unchanged sprite shows as RG over BW.
    const std::vector<std::uint8_t> pixels = {255, 0, 0,   255, 0,   255, 0,   255,
                                              0,   0, 255, 255, 255, 255, 255, 255};
    Texture texture{2, 2, pixels, Filter::Nearest};
    Sprite sprite{
        .texture = &texture, .Size = {2, 2},
             .PixelsPerUnit = 1
    };
};

TEST(SpriteRenderer, StandsAsItsObjectDoes)
{
    Scene it;
    // A quarter turn counterclockwise brings the right column, G over W, into the top row: GW over
    // RB.
    SpriteRenderer& turned = it.Add({-3, 1, 0});
    turned.transform().SetRotation(90);
    SpriteRenderer& flipped = it.Add({0, 1, 0});
    flipped.SetFlippedX(true);
    // Scaled to 2 x 4 units it fills all four rows, and the flip puts the two rows of BW above
    // those of RG.
    SpriteRenderer& large = it.Add({3, 0, 0});
    large.transform().SetLocalScale({1, 2, 1});
    large.SetFlippedY(true);
    // If it were active, it would show in the third and fourth columns of the lower two rows.
    it.Add({-1, -1, 0}).object().SetActive(false);

    EXPECT_EQ(Draw(Screen::TakePicture()), "GW.GR.BW\n"
                                           "RB.WB.BW\n"
                                           "......RG\n"
                                           "......RG\n");
    EXPECT_EQ(large.Bounds(), (Rect{
                                  {2, -2},
                                  {4, 2 }
    }));
}

TEST(SpriteRenderer, KeepsBordersOrRepeats)
{
    Scene it;
    // Sliced, the left column and the bottom row stay one pixel thick, while G stretches over 3 x
    // 2 pixels.
    it.sprite.Border = {1, 1, 0, 0};
    SpriteRenderer& sliced = it.Add({-2, 0.5f, 0});
    sliced.SetMode(SpriteMode::Sliced);
    sliced.SetSize({4, 3});
    // Tiles start at the lower left and pay no heed to the border. Three units hold one and a half
    // pictures, so the top row repeats the bottom one.
    SpriteRenderer& tiled = it.Add({2.5f, 0.5f, 0});
    tiled.SetMode(SpriteMode::Tiled);
    tiled.SetSize({3, 3});

    EXPECT_EQ(Draw(Screen::TakePicture()), "RGGG.BWB\n"
                                           "RGGG.RGR\n"
                                           "BWWW.BWB\n"
                                           "........\n");
}

TEST(SpriteRenderer, IsFilledByItsTemplate)
{
    const std::string_view layers[] = {"Ground", "Roof"};
    SortingLayers::Define(layers);
    Scene it;
    // The sprite's name is looked up through Scene::FindAsset(), and the single number for the
    // size fills both axes.
    const Template source("sprite", nlohmann::ordered_json::parse(R"({"SpriteRenderer": {
        "sprite": "tomato", "layer": "Roof", "order": -7, "mask": "VisibleInsideMask", "tint": "#FF0000",
        "saturation": 0, "flipX": true, "mode": "Tiled", "size": 3
    }})"),
                          it);
    const auto& renderer = source.Make<SpriteRenderer>(it.container);
    EXPECT_EQ(renderer.sprite(), &it.sprite);
    EXPECT_EQ(SortingLayers::Name(renderer.SortingLayer()), "Roof");
    EXPECT_EQ(renderer.SortingOrder(), -7);
    EXPECT_EQ(renderer.Mask(), MaskInteraction::VisibleInsideMask);
    EXPECT_EQ(renderer.Tint(), (Color{1, 0, 0, 1}));
    EXPECT_EQ(renderer.glow(), Glow{.Saturation = 0});
    EXPECT_TRUE(renderer.IsFlippedX());
    EXPECT_EQ(renderer.Size(), Vec2(3));
}

TEST(Camera, ShowsItsLayerFromWhereItIs)
{
    Scene it;
    // The view now spans x from 96 to 104, so the sprite at 97 covers the first two columns.
    it.camera.transform().SetPosition({100, 0, 0});
    it.Add({97, 1, 0});
    it.Add({100, 1, 0}).object().SetLayer(ObjectLayer::UI);
    EXPECT_EQ(Draw(Screen::TakePicture()), "RG......\n"
                                           "BW......\n"
                                           "........\n"
                                           "........\n");

    // Counted from the lower left corner of the view at (96, -2): 97 - 96 = 1 and 1 + 2 = 3. The
    // viewport divides by the size of the view: 2 / 8 and 2 / 4.
    EXPECT_EQ(it.camera.ToScreen({97, 1, 0}), Vec2(1, 3));
    EXPECT_EQ(it.camera.ToWorld({1, 3}), Vec3(97, 1, 0));
    EXPECT_EQ(it.camera.ToViewport({98, 0, 0}), Vec2(0.25f, 0.5f));
    EXPECT_EQ(Camera::Main(), &it.camera);
    it.camera.SetEnabled(false);
    EXPECT_EQ(Camera::Main(), nullptr);
}

} // namespace
} // namespace engine
