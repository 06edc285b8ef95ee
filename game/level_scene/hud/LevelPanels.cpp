#include "level_scene/hud/LevelPanels.h"

#include "engine/Tween.h"

namespace game {

REGISTER_COMPONENT(LevelPanels);

Task<> LevelPanels::Enter()
{
    // They wait behind the edges of the screen.
    const auto slideIn = [](RectTransform& panel, float side) {
        const float place = panel.AnchoredPosition().y;
        panel.SetAnchoredPosition({panel.AnchoredPosition().x, place + side * 1.5f * panel.Size().y});
        return panel.AnchoredMoveYTo(place, 0.3s).SetDelay(0.5s);
    };
    slideIn(_bottom, -1);
    co_await slideIn(_top, 1);
}

} // namespace game
