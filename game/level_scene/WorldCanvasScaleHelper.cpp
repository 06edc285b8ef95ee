#include "level_scene/WorldCanvasScaleHelper.h"

#include "engine/graphics/Screen.h"
#include "engine/ui/Canvas.h"
#include "level_scene/GameplayCameraManager.h"

namespace game {

REGISTER_COMPONENT(WorldCanvasScaleHelper);

void WorldCanvasScaleHelper::Tick()
{
    if (Screen::Size() != _screen)
        FitScreen();
}

void WorldCanvasScaleHelper::FitScreen()
{
    _screen = Screen::Size();
    // On the tallest phones the screen's width decides (0), on squat screens mostly its height (1).
    const float match = (_screen.y / _screen.x - 16.0f / 9.0f) / (-4.0f / 9.0f) * 0.4f + 0.35f;
    const Vec2 size = _screen / Canvas::ScaleFor(_screen, match);
    Rectangle().SetSize(size);
    Rectangle().SetLocalScale(2 * GameplayCameraManager::OrthographicSizeFor(_screen) / size.y);
    Rectangle().SetLocalPosition(Vec3(0));
}

} // namespace game
