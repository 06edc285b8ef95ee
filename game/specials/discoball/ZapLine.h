#pragma once

#include "engine/container/Hooks.h"
#include "obstacles/effects/Effect.h"

#include <random>

namespace game {

class Item;

// Lightning from the effect's place to an item, as long as that is there.
class ZapLine : public Effect, public Tickable {
public:
    void Connect(const Item& item);
    void Tick() override;

protected:
    void Reset() override;

private:
    void Draw();

    std::vector<LineRenderer*> _lines = field("lines");
    // How far they stray from the straight way, in cells.
    float _jitter = field("jitter", 0.14f);

    const Item* _item = nullptr;
    int _itemPoolInstanceId = -1;
    Vec2 _end{0, 0};
    // Not the game's, which must not depend on what is seen.
    std::minstd_rand _random;
};

} // namespace game
