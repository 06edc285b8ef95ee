#include "meta/map/tiles/HQTile.h"

#include "meta/map/MapCameraController.h"
#include "meta/map/episodes/EpisodeContentManager.h"
#include "meta/map/episodes/EpisodeProgress.h"
#include "ui/audio/AudioManager.h"
#include "ui/popups/PopupManager.h"

namespace game {

REGISTER_COMPONENT(HQTile, Tile);

void HQTile::PlayLiftoffSFX()
{
    _audioManager.PlayOnce("sfx_hq_liftoff");
}

void HQTile::OnClicked()
{
    Tile::OnClicked();
    if (_episodeProgress.IsLastEpisodeAndCompleted())
        _popupManager.Show(_episodeContent.IsNewEpisodesReleased() ? "update_available"
                                                                   : "coming_soon_episodes");
}

// The headquarters' own animation has dust, so the common effect is left out.
void HQTile::PlayUnlockTileEffect()
{
    _mapCamera.ShakeCamera();
}

} // namespace game
