#pragma once

#include "engine/container/Inject.h"
#include "engine/graphics/Sprite.h"

#include <optional>

namespace game {

class LevelPlacementData;

// A mask of the playable cells. Items that are still entering the board are only visible inside it.
class BoardMask {
public:
    void Initialize();

private:
    Container& _container = inject;
    LevelPlacementData& _levelPlacementData = inject;
    Transform& _levelRoot = inject;

    std::optional<Texture> _texture;
    Sprite _sprite;
};

} // namespace game
