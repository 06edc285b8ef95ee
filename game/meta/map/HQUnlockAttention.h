#pragma once

#include "engine/container/Inject.h"
#include "ui/attention/Attention.h"

namespace game {

using namespace engine;

class AudioManager;
class MapCameraController;
class MapData;
class MapManager;
class MetaScreen;

// The player's first moments in a new city: the headquarters lands, with nothing else on the screen.
class HQUnlockAttention : public IAttention {
public:
    Task<> Run() override;
    AttentionProperties GetProperties() const override;

private:
    AudioManager& _audioManager = inject;
    MapCameraController& _mapCamera = inject;
    MapData& _mapData = inject;
    MapManager& _mapManager = inject;
    MetaScreen& _metaScreen = inject;
};

} // namespace game
