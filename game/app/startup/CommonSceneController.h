#pragma once

#include "app/startup/BaseSceneController.h"

namespace game {

class ArtworkRotation;

// The scene below the map and the levels, with what both need. It stays until all scenes are loaded anew.
class CommonSceneController : public BaseSceneController {
public:
    Task<> Load() override;

private:
    ArtworkRotation& _artworkRotation = inject;
};

} // namespace game
