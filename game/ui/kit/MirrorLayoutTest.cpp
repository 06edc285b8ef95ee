/*
 * Builds both mirror components from JSON and checks their geometry. On a canvas the two halves
 * must cover their parent after it was resized; on the board a size must be split between them,
 * and the right half must show the same picture flipped.
 */
#include "ui/kit/MirrorLayout.h"

#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/testing/Touchscreen.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using engine::testing::Touchscreen;

TEST(MirrorLayout, HalvesShareWhateverSizeThereIs)
{
    Touchscreen it;
    Object& ribbon = it.Make(R"({
        "RectTransform": {"size": [300, 100]}, "MirrorImage": {"left": "left", "right": "right"},
        "children": {"left": {"Image": {}}, "right": {"Image": {}}}
    })");
    it.container.Open();
    const auto area = [&](const char* half) {
        return static_cast<RectTransform*>(ribbon.transform().Find(half))->WorldRect();
    };
    // Differs from the 300 by 100 of the template, so the halves have to follow the parent through
    // their anchors.
    ribbon.Get<MirrorImage>().Rectangle().SetSize({500, 120});
    const Rect whole = ribbon.Get<MirrorImage>().Rectangle().WorldRect();
    EXPECT_EQ(area("left").Min, whole.Min);
    EXPECT_EQ(area("left").Max, Vec2(whole.Center().x, whole.Max.y));
    // Although the right half has a scale of -1, its world rectangle must run from the middle to
    // the outer edge, with Min and Max not swapped.
    EXPECT_EQ(area("right").Min, Vec2(whole.Center().x, whole.Min.y));
    EXPECT_EQ(area("right").Max, whole.Max);

    Object& plate = it.Make(R"({
        "MirrorSprite": {"left": "left", "right": "right"},
        "children": {"left": {"SpriteRenderer": {"mode": "Sliced"}}, "right": {"SpriteRenderer": {"mode": "Sliced"}}}
    })");
    auto& sprite = plate.Get<MirrorSprite>();
    // An empty picture is enough, since only its address is compared.
    const Sprite picture;
    sprite.SetSprite(&picture);
    sprite.SetSize({4, 1});
    EXPECT_EQ(sprite.Size(), Vec2(4, 1));
    const auto& right = plate.transform().Find("right")->object().Get<SpriteRenderer>();
    EXPECT_EQ(right.sprite(), &picture);
    EXPECT_EQ(right.Size(), Vec2(2, 1));
    EXPECT_TRUE(right.IsFlippedX());
}

} // namespace
} // namespace game
