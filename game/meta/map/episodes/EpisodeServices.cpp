/*
 * Registers the map's data, content, loader and progress in the scene's container, from which
 * their injected members are then filled.
 */
#include "meta/map/episodes/EpisodeServices.h"

#include "engine/container/Container.h"
#include "meta/map/episodes/EpisodeContentManager.h"
#include "meta/map/episodes/EpisodeLoader.h"
#include "meta/map/episodes/EpisodeProgress.h"
#include "meta/map/episodes/MapData.h"

namespace game {

void BindEpisodes(Container& scene)
{
    scene.Add<EpisodeContentManager>();
    scene.Add<EpisodeLoader>();
    scene.Add<EpisodeProgress>();
    scene.Add<MapData>();
}

} // namespace game
