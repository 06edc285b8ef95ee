#pragma once

#include "engine/Component.h"
#include "engine/graphics/SpriteRenderer.h"

namespace game {

using namespace engine;

// The land on which a city stands, around its headquarters. The view never leaves it.
class MapBackground : public Component {
public:
    Vec2 Size() const { return _ground.Size(); }

private:
    SpriteRenderer& _ground = field("ground");
};

} // namespace game
