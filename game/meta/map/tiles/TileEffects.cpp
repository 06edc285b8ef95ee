/*
 * Makes particle effects from templates and clears them away. Play() creates the effect with the
 * tile's transform and gives it the drawing order of the tile's cell, but keeps no pointer: a
 * TileEffect on the template watches its particle systems and destroys its own object.
 */
#include "meta/map/tiles/TileEffects.h"

#include "app/bundles/AssetBundleManager.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/scene/Object.h"
#include "engine/scene/Transform.h"
#include "meta/map/tiles/Tile.h"
#include "meta/map/tiles/TileSortingParent.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENT(TileEffect, Tickable);

void TileEffect::Awake()
{
    _particles = object().AllBelow<ParticleSystem>(/*alsoInactive*/ true);
}

void TileEffect::Tick()
{
    // With no particle systems at all this holds, too, and the object goes on its first tick.
    if (std::ranges::none_of(_particles, &ParticleSystem::IsPlaying))
        object().Destroy();
}

void TileEffects::Play(std::string_view name, const Tile& tile)
{
    const auto* const effect = _assetBundleManager.LoadAsset<Template>(name);
    if (effect != nullptr)
        TileSortingParent(effect->Make(_container, &tile.transform())).SetSortingOrder(tile.Cell());
}

} // namespace game
