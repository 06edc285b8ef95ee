/*
 * Registers the services of the map scene with its container, through which classes such as
 * MapManager and MapInputSystem get each other as injected members. The services of the episodes
 * are bound by a function of their own. A class that asks for one of these services needs its line
 * here.
 */
#include "engine/scene/Template.h"
#include "liveops/LiveopsButtons.h"
#include "meta/map/MapCameraController.h"
#include "meta/map/MapInputSystem.h"
#include "meta/map/MapManager.h"
#include "meta/map/TileUnlockRewards.h"
#include "meta/map/episodes/EpisodeServices.h"
#include "meta/map/tiles/LockedTileViewIdleAnimationManager.h"
#include "meta/map/tiles/MapTileViewManager.h"
#include "meta/map/tiles/TileEffects.h"
#include "meta/map/tiles/TilePositionService.h"
#include "meta/map/tiles/TileSpecialAnimationManager.h"
#include "meta/map/tour/CityTourManager.h"

namespace game {

class MapInstaller : public Installer {
public:
    void Install(Container& container) override
    {
        BindEpisodes(container);
        container.Add<LiveopsButtons>();
        container.Add<CityTourManager>();
        container.Add<LockedTileViewIdleAnimationManager>();
        container.Add<MapInputSystem>();
        container.Add<MapManager>();
        container.Add<MapTileViewManager>();
        container.Add<TileEffects>();
        container.Add<TilePositionService>();
        container.Add<TileSpecialAnimationManager>();
        container.Add<TileUnlockRewards>();
        // The camera controller is already part of the scene, where the field names it, so the
        // container gets that very object.
        container.AddExisting(_camera);
    }

private:
    MapCameraController& _camera = field("camera");
};

REGISTER_COMPONENT(MapInstaller, Installer);

} // namespace game
