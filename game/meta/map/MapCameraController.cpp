/*
 * Keeps the position of this object and the size of the camera within limits that depend on the
 * map and the window. A size is half the height of the view in map units, and the smallest, middle
 * and default ones are set by `FitScreen()`. A gesture first opens the limits and notes the held
 * point, each move then changes the size before the position, and the end starts tweens that close
 * the limits and take the view back. A focus writes both values by itself.
 */
#include "meta/map/MapCameraController.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "meta/map/MapInputSystem.h"
#include "meta/map/episodes/MapData.h"
#include "meta/map/tiles/TilePositionService.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENT(MapCameraController);

namespace {

// Width of the strip inside the map's borders into which the view can be pulled, but where it doesn't stay.
constexpr float MaxOverPan = 0.25f;
constexpr float MaxOverZoomIn = 0.6f;
constexpr Seconds ReturnTime = 0.4s;
constexpr float SizePerGap = 4;
constexpr float ShakeStrength = 0.1f;

// Half the height of a view that is so many tiles wide.
constexpr float SizeOfTiles(float count)
{
    return (count + (count - 1) * TilePositionService::Offset) * 1.04f;
}

} // namespace

void MapCameraController::Initialize(Vec2 mapSize)
{
    _mapSize = mapSize;
    CameraShakeEnabled = true;
    FitScreen();
}

void MapCameraController::Tick()
{
    if (_mapSize != Vec2(0) && Screen::Size() != _screen)
        FitScreen();
}

void MapCameraController::FitScreen()
{
    const bool isFirst = _screen == Vec2(0);
    const float oldDefaultSize = _defaultSize;
    _screen = Screen::Size();
    // A wide window would look beyond the map.
    _defaultSize = std::min(SizeOfTiles(3), LargestSize());
    _midSize = std::min(SizeOfTiles(2.5f), _defaultSize);
    _minSize = std::min(SizeOfTiles(2), _defaultSize);
    // At first the old default size is 0, and the zoom below can't be kept by dividing by it.
    if (isFirst)
        return;
    // A flight still under way has its end computed for the old window, so it jumps there before
    // the view is fitted.
    _focus.Complete();
    // Keeps the zoom, so that the map looks as before when the window gets its old shape back.
    _camera.SetSize(std::clamp(_camera.Size() / oldDefaultSize * _defaultSize, _minSize, _defaultSize));
    transform().SetPosition(Vec3(Clamp(Vec2(transform().Position()), _camera.Size(), 0), 0));
}

float MapCameraController::LargestSize() const
{
    // With a map of 20 by 12 and an aspect of 2, the width decides: min(12, 10) / 2 = 5, a view 20
    // wide and 10 high.
    return std::min(_mapSize.y, _mapSize.x / Camera::Aspect()) / 2;
}

float MapCameraController::SizeOf(CameraFocusLevel level) const
{
    switch (level) {
    case CameraFocusLevel::Default:
        return _defaultSize;
    case CameraFocusLevel::Min:
        return _minSize;
    case CameraFocusLevel::Mid:
        return _midSize;
    case CameraFocusLevel::Max:
        return LargestSize();
    default:
        return _camera.Size();
    }
}

void MapCameraController::OnClickEnabled()
{
    _overPanReturn.Kill();
    _overPan = 1;
}

void MapCameraController::OnPanEnabled(Vec2 finger)
{
    OnClickEnabled();
    _lastGap = 0;
    _held = Vec2(_camera.ToWorld(finger));
}

void MapCameraController::OnZoomEnabled(Vec2 pivot)
{
    OnPanEnabled(pivot);
    _overZoomReturn.Kill();
    _overZoom = 1;
}

void MapCameraController::PanCamera(Vec2 finger)
{
    ChangeSize(0);
    MoveTowards(finger);
}

void MapCameraController::ZoomCamera(float gapDelta, Vec2 pivot)
{
    ChangeSize(gapDelta);
    MoveTowards(pivot);
}

void MapCameraController::ChangeSize(float gap)
{
    // `gap` counts from the start of the gesture, so only the change since the last call is used:
    // from 0.02 to 0.07 makes the view 1 + 0.05 * 4 = 1.2 times as large. With 0 after 0 only the
    // limits below apply.
    const float size = _camera.Size() * (1 + (gap - std::exchange(_lastGap, gap)) * SizePerGap);
    // While `_overZoom` falls from 1 to 0, this limit sinks to the default size and takes the view
    // along.
    const float highest = _defaultSize + _overZoom * (LargestSize() - _defaultSize);
    const float lowest = _minSize - _overZoom * MaxOverZoomIn;
    _camera.SetSize(std::max(std::min(size, highest), lowest));
}

void MapCameraController::MoveTowards(Vec2 finger)
{
    // A shake shifts the camera, which `ToWorld()` would take for a movement of the finger.
    _shake.Complete();
    const Vec2 moved = Vec2(transform().Position()) + _held - Vec2(_camera.ToWorld(finger));
    const float size = _camera.Size();
    const float overPan = _overPan * MaxOverPan * (1 - OverZoomOut(size));
    transform().SetPosition(Vec3(Clamp(moved, size, overPan), 0));
    // Taken anew because the limits may have held the view back. Otherwise a finger that has gone
    // too far would have to come all the way back before the map moves.
    _held = Vec2(_camera.ToWorld(finger));
}

float MapCameraController::OverZoomOut(float size) const
{
    const float most = LargestSize() - _defaultSize;
    // Both sizes are equal when the default view already fills the map, and there is nothing to
    // divide by.
    return most > 0 ? std::max((size - _defaultSize) / most, 0.0f) : 0;
}

Vec2 MapCameraController::Reach(float size) const
{
    return _mapSize / 2.0f - Vec2(size * Camera::Aspect(), size) - MaxOverPan * (1 - OverZoomOut(size));
}

Vec2 MapCameraController::Clamp(Vec2 position, float size, float overPan) const
{
    // The reach can be negative where the view is about as large as the map. A limit of 0 then
    // keeps the view in the middle on that axis.
    const Vec2 limit = glm::max(Reach(size) + overPan, Vec2(0));
    return glm::clamp(position, -limit, limit);
}

void MapCameraController::OnPanDisabled(Vec2 finger)
{
    _lastFinger = finger;
    _held = Vec2(_camera.ToWorld(finger));
    // Negative inside the limits, which makes `_overPan` 0. At 0.1 beyond, it starts from 0.1 /
    // 0.25 = 0.4 instead of 1, so the return sets in at once.
    const Vec2 beyond = glm::abs(Vec2(transform().Position())) - Reach(_camera.Size());
    // The window may have changed its shape under the finger, and the view then reaches beyond the map.
    _overPan = std::clamp(std::max(beyond.x, beyond.y) / MaxOverPan, 0.0f, 1.0f);
    _overPanReturn = Tween::To([this] { return _overPan; },
                               [this](float overPan) {
                                   _overPan = overPan;
                                   ReturnToLimits();
                               },
                               0, ReturnTime, Ease::OutCubic);
}

void MapCameraController::OnZoomDisabled(Vec2 finger)
{
    _held = Vec2(_camera.ToWorld(finger));
    _overZoom = std::max({OverZoomOut(_camera.Size()), (_minSize - _camera.Size()) / MaxOverZoomIn, 0.0f});
    _overZoomReturn = Tween::To([this] { return _overZoom; },
                                [this](float overZoom) {
                                    _overZoom = overZoom;
                                    ReturnToLimits();
                                },
                                0, ReturnTime, Ease::OutCubic);
}

// A new gesture or focus keeps to the same limits by itself.
void MapCameraController::ReturnToLimits()
{
    if (_input.IsMovingMap() || _focus.IsPlaying())
        return;
    ChangeSize(0);
    // The held point lies under this finger, so the view moves only as far as a new size or the
    // limits demand.
    MoveTowards(_lastFinger);
}

void MapCameraController::OnInertiaScrollDisabled(Vec2 finger)
{
    _lastFinger = finger;
    _held = Vec2(_camera.ToWorld(finger));
}

Tween MapCameraController::FocusCamera(const TileIndex& cell, CameraFocusLevel level, OverPan overPan,
                                       Seconds duration, Ease ease)
{
    CancelCameraFocus();
    const float startSize = _camera.Size(), endSize = SizeOf(level);
    const Vec2 start(transform().Position());
    // Limited for the size at the end, not the present one, since the size changes along the way.
    const Vec2 end =
        Clamp(Vec2(_tilePositions.GetTilePosition(cell)), endSize, overPan == OverPan::On ? MaxOverPan : 0);
    _focus = Tween::To([] { return 0.0f; },
                       [=, this](float way) {
                           _camera.SetSize(startSize + way * (endSize - startSize));
                           transform().SetPosition(Vec3(start + way * (end - start), 0));
                       },
                       1, duration, ease);
    return _focus;
}

Tween MapCameraController::FocusCameraToHQ(CameraFocusLevel level, Seconds duration)
{
    return FocusCamera(_mapData.HQ().tileIndex, level, OverPan::Off, duration, Ease::OutSine);
}

void MapCameraController::FocusCameraToDefaultOrMax()
{
    FocusCamera(_mapData.HQ().tileIndex, CameraFocusLevel::Default, OverPan::Off, 0.75s, Ease::OutQuart);
}

Task<> MapCameraController::FocusCameraToUnlockedTile(TileIndex cell)
{
    _input.LockTouches(MapInputSystemLockerType::MapCamera);
    co_await FocusCamera(cell, CameraFocusLevel::Mid, OverPan::On, 1s, Ease::OutQuart);
    _input.UnlockTouches(MapInputSystemLockerType::MapCamera);
}

void MapCameraController::ShakeCamera()
{
    if (!CameraShakeEnabled)
        return;
    _shake.Complete();
    // Wide windows show the land from side to side, and there the view has no room to shake.
    const Vec2 view(_camera.Size() * Camera::Aspect(), _camera.Size());
    const Vec2 room = _mapSize / 2.0f - view - glm::abs(Vec2(transform().Position()));
    // With room for 0 sideways and 2 upwards it shakes by 0 and 0.1.
    const Vec2 strength = glm::clamp(room, 0.0f, ShakeStrength);
    _shake = _camera.transform().ShakePosition(
        {
            .Strength = {strength, 0, 0},
            .Vibrato = 45,
            .RandomnessDegrees = 100,
            .randomness = Tween::Randomness::Harmonic
    },
        0.1s);
}

} // namespace game
