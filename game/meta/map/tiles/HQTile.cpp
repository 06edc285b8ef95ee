#include "meta/map/tiles/HQTile.h"

#include "meta/map/MapCameraController.h"
#include "ui/audio/AudioManager.h"

namespace game {

REGISTER_COMPONENT(HQTile, Tile);

void HQTile::PlayLiftoffSFX()
{
    _audioManager.PlayOnce("sfx_hq_liftoff");
}

// It raises its own dust.
void HQTile::PlayUnlockTileEffect()
{
    _mapCamera.ShakeCamera();
}

} // namespace game
