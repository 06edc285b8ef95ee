/*
 * Checks RectTransform in world coordinates: how a child follows its anchors when the panel is
 * resized, how a direct move turns into an anchored position, and what a change of parent keeps.
 * Each test builds its own Screenful, whose 400 by 200 panel has no parent and is centred on the
 * origin, so its edges lie at ±200 and ±100. The expected numbers follow from these edges.
 */
#include "engine/ui/RectTransform.h"

#include "engine/scene/Object.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

// The container has to stay above the panel: members are initialised in the order of their
// declaration, and the panel's initialiser already makes an object in the container.
struct Screenful {
    Container container;
    RectTransform& panel = Make("panel", nullptr, {400, 200});

    RectTransform& Make(std::string name, Transform* parent, Vec2 size)
    {
        auto& rectangle = Object::Make<RectComponent>(container, std::move(name), parent).Rectangle();
        rectangle.SetSize(size);
        return rectangle;
    }
};

REGISTER_COMPONENT(RectComponent);

TEST(RectTransform, FollowsItsAnchors)
{
    const struct {
        const char* name;
        Vec2 min, max, pivot, anchored, delta;
        Rect before, after;
    } cases[] = {
        {"fixed in the middle",
         {.5f, .5f},
         {.5f, .5f},
         {.5f, .5f},
         {10, 0},
         {40, 20},
         {{-10, -10}, {30, 10}},
         {{-10, -10}, {30, 10}}     },
        {"fixed at the top right",
         {1, 1},
         {1, 1},
         {1, 1},
         {-5, -5},
         {40, 20},
         {{155, 75}, {195, 95}},
         {{255, 125}, {295, 145}}   },
        {"covers all but an edge",
         {0, 0},
         {1, 1},
         {.5f, .5f},
         {0, 0},
         {-20, -20},
         {{-190, -90}, {190, 90}},
         {{-290, -140}, {290, 140}} },
        {"a bar at the bottom",
         {0, 0},
         {1, 0},
         {0, 0},
         {0, 5},
         {0, 30},
         {{-200, -95}, {200, -65}},
         {{-300, -145}, {300, -115}}},
    };
    // With equal anchors the delta is the size itself. With spread ones it is added to the span
    // between them: 400 - 20 = 380, so the third case reaches from -190 to 190, and from -290 to
    // 290 in the wider panel.
    for (const auto& [name, min, max, pivot, anchored, delta, before, after] : cases) {
        SCOPED_TRACE(name);
        // Made anew for each case, since the resize below would otherwise carry over into the next
        // one.
        Screenful it;
        RectTransform& child = it.Make("child", &it.panel, {1, 1});
        child.SetAnchors(min, max);
        child.SetPivot(pivot);
        child.SetSizeDelta(delta);
        child.SetAnchoredPosition(anchored);
        EXPECT_EQ(child.WorldRect(), before);

        it.panel.SetSize({600, 300});
        EXPECT_EQ(child.WorldRect(), after);
        EXPECT_EQ(child.AnchoredPosition(), anchored);
    }
}

TEST(RectTransform, WhoeverMovesItMovesItsAnchoredPosition)
{
    Screenful it;
    RectTransform& child = it.Make("child", &it.panel, {40, 20});
    child.SetAnchors({0, 0}, {0, 0});
    child.SetAnchoredPosition({10, 10});

    child.SetPosition({0, 0, 0});
    // The anchor is the panel's lower left corner at (-200, -100), so the origin is (200, 100)
    // away from it. After the resize the corner is at (-300, -150), and the same distance leads to
    // (-100, -50).
    EXPECT_EQ(child.AnchoredPosition(), Vec2(200, 100));
    it.panel.SetSize({600, 300});
    EXPECT_EQ(child.Position(), Vec3(-100, -50, 0));
}

TEST(RectTransform, KeepsItsPlaceOnTheScreenUnderAnotherParent)
{
    Screenful it;
    RectTransform& child = it.Make("child", &it.panel, {40, 20});
    child.Fill();
    // The mirrored axis and the full turn would get lost if the pose were rebuilt from a matrix
    // alone: the sign could land on another axis, and 360 degrees would come back as 0.
    child.SetLocalScale({-1, 1, 1});
    child.SetLocalAngles({0, 0, 360});
    const Rect place = child.WorldRect();
    RectTransform& other = it.Make("other", nullptr, {50, 50});
    other.SetLocalScale(2);
    other.SetPosition({30, 0, 0});

    child.SetParent(&other);
    EXPECT_EQ(child.WorldRect(), place);
    EXPECT_EQ(child.LocalScale(), Vec3(-0.5f, 0.5f, 1));
    EXPECT_EQ(child.LocalAngles().z, 360);

    // Below something that is scaled to nothing it can't, but keeps a sound pose.
    child.SetParent(&it.panel);
    // The child is back under the panel by now, so the zero scale concerns only the new parent.
    // Dividing by it would give infinite or undefined numbers, so the local scale is expected to
    // stay as it was.
    other.SetLocalScale(0);
    child.SetParent(&other);
    EXPECT_EQ(child.LocalScale(), Vec3(-1, 1, 1));
}

} // namespace
} // namespace engine
