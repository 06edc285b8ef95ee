#pragma once

#include "engine/container/Hooks.h"
#include "engine/scene/Component.h"

#include <string_view>
#include <vector>

namespace game {

using namespace engine;

class AssetBundleManager;
class Tile;

// Particles that fly up from a tile. The effect is destroyed when the last one has faded.
class TileEffect : public Component, public Tickable {
public:
    void Tick() override;

private:
    void Awake() override;

    std::vector<ParticleSystem*> _particles;
};

// Plays tile effects by the names of their templates.
class TileEffects {
public:
    void Play(std::string_view name, const Tile& tile);

private:
    AssetBundleManager& _assetBundleManager = inject;
    Container& _container = inject;
};

} // namespace game
