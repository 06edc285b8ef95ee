#pragma once

#include "engine/container/Hooks.h"
#include "engine/ui/RectTransform.h"

#include <vector>

namespace engine {
class FrameClock;
}

namespace game {

using namespace engine;

class CommonModel;
class GlobalPrefs;
class LastPlayedLevelData;
class LevelDebugLayer;
struct BuildData;
struct LevelSettleData;

// The developers' overlay on a level: its state, tools, and one of the layers with notes on its cells. The
// digits show and hide the layers, and E lets the shown one take touches.
class LevelDebugCanvas : public RectComponent, public Tickable {
public:
    void Tick() override;

private:
    void Awake() override;
    // Shows this layer and hides all others; None hides all. The choice is kept on the device.
    void ShowLayer(int index);
    static constexpr int None = -1;

    struct LayerPack {
        Toggle* ToggleButton = field("button");
        const Template* Layer = field("layer");
    };

    BuildData& _buildData = inject;
    CommonModel& _commonModel = inject;
    FrameClock& _frameClock = inject;
    GlobalPrefs& _globalPrefs = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    LevelSettleData& _levelSettleData = inject;

    std::vector<LayerPack> _layerPacks = field("layers");
    RectTransform& _layerRoom = field("layerRoom");
    // Red while the board is at rest.
    Image& _settleStatusIndicator = field("settled");
    Label& _performanceText = field("performance");
    Label& _levelText = field("level");

    // Null until the layer is first shown.
    std::vector<LevelDebugLayer*> _layers;
    int _shownLayer = None;
};

} // namespace game
