#include "ui/kit/ScrollTo.h"

#include <glm/common.hpp>

namespace game {

void ScrollTo(ScrollView& view, const RectTransform& item)
{
    const RectTransform& content = view.Content();
    const Vec2 seen = view.Rectangle().Size(), hidden = glm::max(content.Size() - seen, Vec2(1));
    const Vec3 middle = item.ToWorld(Vec3(item.LocalRect().Center(), 0));
    const Vec2 place = Vec2(content.ToLocal(middle)) - content.LocalRect().Min;
    view.SetNormalizedPosition(glm::clamp((place - seen / 2.0f) / hidden, Vec2(0), Vec2(1)));
}

} // namespace game
