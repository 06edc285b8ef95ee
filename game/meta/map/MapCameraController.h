#pragma once

#include "engine/container/Hooks.h"
#include "engine/scene/Component.h"
#include "engine/tasks/Task.h"
#include "engine/tweens/Tween.h"
#include "meta/map/episodes/TileIndex.h"

namespace game {

using namespace engine;

class MapData;
class MapInputSystem;
class TilePositionService;

// How near a focus comes.
enum class CameraFocusLevel {
    // The current zoom.
    None,
    // The headquarters with a ring of tiles around it.
    Default,
    Min,
    // A single tile and parts of its neighbours.
    Mid,
    // The whole city.
    Max
};

// Moves the camera over the map. It follows the fingers, a little beyond the map's limits as long as they are
// down, and flies to tiles that the player is to see. Positions of fingers are pixels of the screen.
class MapCameraController : public Component, public Tickable {
public:
    // From now on the view stays within a map of this size, whose middle is the origin.
    void Initialize(Vec2 mapSize);

    Camera& camera() const { return _camera; }

    // Called by MapInputSystem when gestures begin, move and end. The map moves so that the touched place
    // stays under the finger.
    void OnClickEnabled();
    void OnPanEnabled(Vec2 finger);
    void OnZoomEnabled(Vec2 pivot);
    void PanCamera(Vec2 finger);
    // How much the fingers have come together since the zoom began, in heights of the screen.
    void ZoomCamera(float gapDelta, Vec2 pivot);
    void OnPanDisabled(Vec2 finger);
    void OnZoomDisabled(Vec2 finger);
    void OnInertiaScrollDisabled(Vec2 finger);

    enum class OverPan { Off, On };
    // Flies there as far as the map's borders allow, `OverPan` a little further. A finger stops it.
    Tween FocusCamera(const TileIndex& cell, CameraFocusLevel level, OverPan overPan, Seconds duration,
                      Ease ease);
    Tween FocusCameraToHQ(CameraFocusLevel level, Seconds duration);
    void FocusCameraToDefaultOrMax();
    // Flies to a tile that the player has just bought. Fingers don't stop this flight.
    Task<> FocusCameraToUnlockedTile(TileIndex cell);
    void CancelCameraFocus() { _focus.Kill(); }

    void ShakeCamera();
    bool CameraShakeEnabled = true;

    void Tick() override;

private:
    void FitScreen();
    float SizeOf(CameraFocusLevel level) const;
    // The camera's size at which the view reaches the borders of the map.
    float LargestSize() const;
    void ChangeSize(float gap);
    void MoveTowards(Vec2 finger);
    void ReturnToLimits();
    Vec2 Clamp(Vec2 position, float size, float overPan) const;
    // How far the middle of the view may be from that of the map.
    Vec2 Reach(float size) const;
    // 0 up to the default size, 1 at the largest one.
    float OverZoomOut(float size) const;

    MapData& _mapData = inject;
    MapInputSystem& _input = inject;
    TilePositionService& _tilePositions = inject;

    // Moves only when it shakes. Everything else moves this object, its parent.
    Camera& _camera = field("camera");

    Vec2 _mapSize{0};
    Vec2 _screen{0};
    float _minSize = 0, _midSize = 0, _defaultSize = 0;

    // How far the view may go beyond its limits, from 0 to 1. 1 while a finger is down, then falling to 0.
    float _overPan = 0, _overZoom = 0;
    float _lastGap = 0;
    Vec2 _lastFinger{0};
    // The point of the map that stays under the finger.
    Vec2 _held{0};

    Tween _overPanReturn, _overZoomReturn, _focus, _shake;
};

} // namespace game
