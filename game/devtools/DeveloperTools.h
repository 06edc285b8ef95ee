#pragma once

#include "engine/Types.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/scene/Handle.h"
#include "engine/tasks/Task.h"

namespace engine {
class Container;
}

namespace game {

using namespace engine;

class AssetBundleManager;
class AutoLevelPlayer;
class EnhancedManager;
class FPSDestabilizer;
class GlobalPrefs;
class Level;
class LevelDebugCanvas;
class LevelGoalManager;
class LevelStatusData;
class MonkeyTester;

// Keys for those who make levels and look for faults, while a level runs:
//
//     D          shows and hides the debug canvas; without a keyboard a finger does, that rests on the upper
//                edge of the screen for a second
//     Q, W, R    charge the enhanced mode: a little, nearly to the full, to the full
//     Alt        slows the game down while it is held
//     F5, F6     begin the level anew, reload the whole game
//     F7         wins the level
//     F8, F9     let the level be played, by somebody who sees every move and by chance
//     F10        makes frames come irregularly, and again to end it
//
// On the map, F7 builds the city but for one tile, and pressed once more that one (see MapDeveloperKeys).
// The debug canvas and the edits (GodMode, DebugInsertItemMenu) have more.
class DeveloperKeys : public Tickable, public Disposable {
public:
    void Tick() override;
    void Dispose() override;

    // Lets the debug canvas open, which needs a loaded level.
    void OnLevelLoaded() { _isLevelLoaded = true; }

    void Win();

private:
    // True in the frame in which a finger has rested on the upper edge of the screen for a second.
    bool HasEdgeBeenHeld();
    void Press();
    void ChangeSpeed();
    void Charge(int points);
    Task<> OpenCanvas();
    Task<> PlayWell();

    AssetBundleManager& _assetBundleManager = inject;
    AutoLevelPlayer& _autoLevelPlayer = inject;
    Container& _container = inject;
    EnhancedManager& _enhancedManager = inject;
    FPSDestabilizer& _fpsDestabilizer = inject;
    GlobalPrefs& _globalPrefs = inject;
    Level& _level = inject;
    LevelGoalManager& _goals = inject;
    LevelStatusData& _levelStatus = inject;
    MonkeyTester& _monkeyTester = inject;
    SignalBus& _bus = inject;

    bool _isLevelLoaded = false;
    // Made when it is first wanted.
    Handle<LevelDebugCanvas> _canvas;
    bool _isCanvasOpening = false;
    Seconds _edgeTouchDuration{0};
    bool _isBotPlaying = false;
};

// For a level's container, only in builds for developers.
void AddDeveloperTools(Container& level);

} // namespace game
