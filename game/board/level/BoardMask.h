#pragma once

#include "engine/Inject.h"
#include "engine/graphics/Sprite.h"

#include <optional>

namespace game {

class LevelPlacementData;

// The playable cells, within which items stay that are only partly on the board.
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
