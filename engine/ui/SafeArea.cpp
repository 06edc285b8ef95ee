/*
 * Turns the screen's safe area into anchors, as fractions of the screen, on Awake and whenever
 * Apply is called.
 */
#include "engine/ui/SafeArea.h"

#include "engine/graphics/Screen.h"

namespace engine {

REGISTER_COMPONENT(SafeArea);

void SafeArea::Apply()
{
    const Rect area = Screen::SafeArea();
    const Vec2 screen = Screen::Size();
    // On a screen 2000 high whose safe area ends at 1900, the upper anchor is 0.95.
    Rectangle().SetAnchors({_left ? 0 : area.Min.x / screen.x, _bottom ? 0 : area.Min.y / screen.y},
                           {_right ? 1 : area.Max.x / screen.x, _top ? 1 : area.Max.y / screen.y});
}

} // namespace engine
