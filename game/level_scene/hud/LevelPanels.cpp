/*
 * Slides the level's top and bottom panels in from outside, with y = 0 as the resting place of
 * both.
 */
#include "level_scene/hud/LevelPanels.h"

#include "engine/tweens/Tween.h"

namespace game {

REGISTER_COMPONENT(LevelPanels);

void LevelPanels::WaitOutside()
{
    _top.SetAnchoredPosition({0, 1.5f * _top.Size().y});
    _bottom.SetAnchoredPosition({0, -3 * _bottom.Size().y});
}

Task<> LevelPanels::Enter()
{
    constexpr Seconds delay = 0.5s, duration = 0.3s;
    _bottom.AnchoredMoveYTo(0, duration).SetDelay(delay);
    // Waiting for one is enough, since both arrive after 0.8 s.
    co_await _top.AnchoredMoveYTo(0, duration).SetDelay(delay);
}

} // namespace game
