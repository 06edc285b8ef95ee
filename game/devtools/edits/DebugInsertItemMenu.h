#pragma once

#include "board/data/GridIndex.h"
#include "engine/container/Hooks.h"
#include "engine/ui/RectTransform.h"

#include <vector>

namespace game {

using namespace engine;

class GodMode;
class LevelInputSystem;
class TransactionManager;

// A pie of items around the finger. While the key I is held, a touch on the board opens it, and the finger
// goes to the item that shall come into the touched cell.
class DebugInsertItemMenu : public RectComponent, public Tickable {
public:
    void Tick() override;

private:
    void Awake() override;

    void EnableMenu(const GridIndex& cell);
    void DisableMenu();
    void HighlightItem(int index);
    // The slice to which the finger has gone, or none while it is still near the middle.
    int FindItemUnderFinger() const;

    struct PieItem {
        Image* Picture = field("picture");
        Object* Highlight = field("highlight");
        int ItemId = field("item", 0);
    };
    float PieAngle() const { return 360 / static_cast<float>(_items.size()); }
    // Where the picture of an item rests, relative to the middle of the menu.
    Vec2 GetPlace(int index) const;

    GodMode& _godMode = inject;
    LevelInputSystem& _levelInputSystem = inject;
    TransactionManager& _tm = inject;

    RectTransform& _menu = field("menu");
    CanvasGroup& _cancel = field("cancel");
    // Counter-clockwise, starting at the right.
    std::vector<PieItem> _items = field("items");

    static constexpr int None = -1;
    int _highlighted = None;
    // Null while the menu is closed.
    GridIndex _cell = GridIndex::Null;
    Vec2 _pressPosition{0};
};

} // namespace game
