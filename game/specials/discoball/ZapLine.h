#pragma once

#include "board/effects/Effect.h"
#include "board/items/ItemHandle.h"
#include "engine/container/Hooks.h"

namespace game {

// Lightning from the effect's place to an item, or to where the item was last.
class ZapLine : public Effect, public Tickable {
public:
    void Connect(Item& item);
    void Tick() override;

protected:
    void Reset() override;

private:
    void Draw();

    std::vector<LineRenderer*> _lines = field("lines");
    // How far the lines stray from the straight way, in cells.
    float _jitter = field("jitter", 0.14f);

    ItemHandle _item;
    Vec2 _end{0, 0};
};

} // namespace game
