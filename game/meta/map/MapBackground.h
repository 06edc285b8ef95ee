#pragma once

#include "engine/scene/Component.h"

#include <vector>

namespace game {

using namespace engine;

// The land on which a city stands, around its headquarters. The view never leaves it.
class MapBackground : public Component {
public:
    Vec2 Size() const;

private:
    // Side by side.
    std::vector<SpriteRenderer*> _ground = field("ground");
};

} // namespace game
