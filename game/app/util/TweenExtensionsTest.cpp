/*
 * Steps tweens by frames of fixed length and compares the scale, position and glow with values
 * worked out by hand.
 */
#include "app/util/TweenExtensions.h"

#include "app/util/TransformExtensions.h"
#include "engine/Frame.h"
#include "engine/scene/Object.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(TweenExtensions, ScalingFromAPivotKeepsItInPlace)
{
    Container container;
    Transform& stretched = Object::Make(container, "stretched").transform();
    const Vec3 pivot(1, 0, 0);
    stretched.SetLocalPosition({0, 2, 0});
    ASSERT_EQ(stretched.ToWorld({1, -2, 0}), pivot);

    // OutBack overshoots, so the pivot is also checked at scales beyond the final one.
    const Tween tween = TweenScaleFromPivot(stretched, {2, 3, 1}, pivot, 1s, Ease::OutBack());
    for (int frame = 0; tween.IsPlaying(); ++frame) {
        Frame::Run(100ms);
        EXPECT_NEAR(stretched.ToWorld({1, -2, 0}).x, 1, 1e-4f) << frame;
        EXPECT_NEAR(stretched.ToWorld({1, -2, 0}).y, 0, 1e-4f) << frame;
    }
    EXPECT_EQ(stretched.LocalScale(), Vec3(2, 3, 1));

    // The tween has ended at y = 0 + 2 * 3 / 1 = 6. Going back to scale 1 multiplies that by 1 /
    // 3, which gives 2 again.
    ScaleFromPivot(stretched, pivot, {1, 1, 1});
    EXPECT_NEAR(stretched.LocalPosition().y, 2, 1e-4f);
}

TEST(TweenExtensions, ItemsTakeOnMostOfAGlowEarly)
{
    Container container;
    auto& sprite = Object::Make(container, "item").Add<SpriteRenderer>();
    TweenItemMaterial(sprite, {.Brightness = 2, .Saturation = 1, .Contrast = 0}, 400ms);
    // From brightness 1, a quarter of the way gives 1 * 0.75 + 2 * 0.25 = 1.25, then half gives
    // 1.25 * 0.5 + 2 * 0.5 = 1.625.
    for (const float brightness : {1.25f, 1.625f, 1.90625f, 2.0f}) {
        Frame::Run(100ms);
        EXPECT_NEAR(sprite.glow().Brightness, brightness, 1e-4f);
        EXPECT_NEAR(sprite.glow().Contrast, 2 - brightness, 1e-4f);
    }
    EXPECT_FALSE(Tween::IsTweening(&sprite.glow()));
}

} // namespace
} // namespace game
