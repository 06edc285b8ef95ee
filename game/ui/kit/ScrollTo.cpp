/*
 * Turns a place in the world into the normalized scroll position that centres it.
 */
#include "ui/kit/ScrollTo.h"

#include <glm/common.hpp>

namespace game {

void ScrollTo(ScrollView& view, Vec2 place)
{
    const RectTransform& content = view.Content();
    // At least 1, so that content no larger than the view doesn't cause a division by zero.
    const Vec2 seen = view.Rectangle().Size(), hidden = glm::max(content.Size() - seen, Vec2(1));
    const Vec2 fromCorner = Vec2(content.ToLocal(Vec3(place, 0))) - content.LocalRect().Min;
    // With content 1000 wide and 400 of it seen, a place at 500 gives (500 - 200) / 600 = 0.5.
    view.SetNormalizedPosition(glm::clamp((fromCorner - seen / 2.0f) / hidden, Vec2(0), Vec2(1)));
}

} // namespace game
