#include "app/startup/CommonSceneController.h"

#include "app/views/ArtworkRotation.h"

namespace game {

Task<> CommonSceneController::Load()
{
    _artworkRotation.Restore({});
    co_return;
}

} // namespace game
