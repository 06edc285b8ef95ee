#include "engine/container/Hooks.h"
#include "engine/ui/Layout.h"
#include "meta/screens/MetaScreen.h"

#include <algorithm>
#include <glm/common.hpp>
#include <utility>

namespace game {

// For popups that leave the map bright: keeps them off the buttons around them, which they would half cover.
// A popup becomes smaller where it has too little room.
class FitBetweenMapButtons : public RectComponent, public Tickable {
private:
    // Popups may be shown again with other contents.
    void OnDisable() override { _room = {}; }

    void Tick() override
    {
        const Rect room = _metaScreen.PopupRoom().WorldRect();
        if (room != std::exchange(_room, room))
            FitInto(room);
    }

    void FitInto(const Rect& room)
    {
        transform().SetLocalScale(1);
        _layout.LayOutNow();
        const Rect paper = Rectangle().WorldRect(), ribbon = _ribbon.WorldRect();
        const Rect popup{glm::min(paper.Min, ribbon.Min), glm::max(paper.Max, ribbon.Max)};
        const Vec2 parts = room.Size() / popup.Size();
        const float scale = std::min({parts.x, parts.y, 1.0f});
        const Vec2 pivot(transform().Position());
        transform().SetLocalScale(scale);
        transform().SetPosition(Vec3(room.Center() + (pivot - popup.Center()) * scale, 0));
    }

    MetaScreen& _metaScreen = inject;

    LayoutGroup& _layout = field("layout");
    // Stands out above the popup and on its sides.
    RectTransform& _ribbon = field("ribbon");

    Rect _room;
};

REGISTER_COMPONENT(FitBetweenMapButtons);

} // namespace game
