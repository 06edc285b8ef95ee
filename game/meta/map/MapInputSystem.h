#pragma once

#include "engine/Types.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"

#include <set>
#include <vector>

namespace game {

using namespace engine;

class AttentionManager;
class MapCameraController;
class MapManager;

// Reasons to lock the map's touches. Locking twice for the same reason counts once.
enum class MapInputSystemLockerType { Tutorial, Attention, MapCamera };

// The map's gestures: dragging, pinching, gliding and taps on tiles.
class MapInputSystem : public Tickable {
public:
    // Touches are ignored until this is called.
    void Initialize();
    void Tick() override;

    // The fingers that are down are forgotten.
    void LockTouches(MapInputSystemLockerType locker);
    void UnlockTouches(MapInputSystemLockerType locker);
    bool IsLocked() const { return !_lockers.empty(); }

    // Taps on tiles still count, but the map doesn't move.
    void SetClickOnly(bool isClickOnly) { _isClickOnly = isClickOnly; }
    // While disabled, taps pass through the tiles. Calls aren't counted.
    void EnableTileClick() { _areTilesClickable = true; }
    void DisableTileClick() { _areTilesClickable = false; }

    bool IsMovingMap() const { return _gesture >= Gesture::InertiaScroll; }
    // When the last finger was lifted. Now, while one is down.
    Seconds GetLastInputTime();

private:
    enum class Gesture { None, Click, InertiaScroll, Pan, Zoom };
    struct Finger {
        int Id;
        // Start of the gesture.
        Vec2 Start;
        Vec2 Position;
    };
    struct Sample {
        Vec2 Position;
        Seconds Time;
    };

    void AddBeganFingers();
    void AddFinger(const Finger& finger);
    void FollowFingers();
    void BeginGestures();
    void RemoveLiftedFingers();
    void RemoveFinger(std::size_t index, TouchPhase phase);
    void MoveMap();
    void ForgetFingers();

    void BeginPan();
    void AddSample(Vec2 finger);
    void EndPan(Vec2 finger);
    void BeginZoom();
    void EndZoom();
    void Glide();

    void EndClick(Vec2 position, TouchPhase phase);
    void OnClick(Vec2 position);
    void OnVoidClicked(Vec2 position);
    bool IsTouchOverUI(Vec2 position);

    void OnInputLocked() { LockTouches(MapInputSystemLockerType::Attention); }
    void OnInputUnlocked() { UnlockTouches(MapInputSystemLockerType::Attention); }

    float Gap() const;
    Vec2 Pivot() const;

    AttentionManager& _attentionManager = inject;
    MapCameraController& _mapCamera = inject;
    MapManager& _mapManager = inject;

    bool _isActive = false;
    std::set<MapInputSystemLockerType> _lockers;
    bool _isClickOnly = false;
    bool _areTilesClickable = true;

    Gesture _gesture = Gesture::None;
    // At most two, in the order in which they came. The first one drags the map.
    std::vector<Finger> _fingers;
    // Distance of the fingers when the zoom began, in pixels.
    float _startGap = 0;
    // The last frames of a drag, the oldest first.
    std::vector<Sample> _dragged;
    // After a drag the map glides on, as if a finger still moved at this speed, in pixels a second.
    Vec2 _glideSpeed{0};
    Vec2 _glidePosition{0};
    // How fast the map really glides, in screen heights a second. At its edge it stands still.
    float _mapSpeed = 0;
    // The finger has stopped a glide, so it is no tap.
    bool _hasCaughtMap = false;

    Seconds _lastInputTime{0};
    Vec2 _lastVoidClick{0};
    Seconds _lastVoidClickTime{0};
    std::vector<Canvas::Hit> _hits;
};

} // namespace game
