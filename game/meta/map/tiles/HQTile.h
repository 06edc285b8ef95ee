#pragma once

#include "meta/map/tiles/Tile.h"

namespace game {

class EpisodeContentManager;
class EpisodeProgress;
class PopupManager;

// The headquarters, a restaurant that flies from city to city.
class HQTile : public Tile {
public:
    void PlayLiftoffSFX();
    void OnClicked() override;

protected:
    void PlayUnlockTileEffect() override;

private:
    EpisodeContentManager& _episodeContent = inject;
    EpisodeProgress& _episodeProgress = inject;
    PopupManager& _popupManager = inject;
};

} // namespace game
