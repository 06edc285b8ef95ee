/*
 * Turns the touches of each frame into one gesture at a time and passes it to the camera or, as a
 * tap, to the tiles. `Tick()` takes up new fingers, follows them, starts a gesture once they have
 * moved far enough, removes the lifted ones and moves the map. A first finger begins as a click
 * and may become a pan; two may become a zoom, which falls back to a pan when one is lifted. A pan
 * can end in a glide. The list of fingers and `_gesture` carry this state between frames.
 */
#include "meta/map/MapInputSystem.h"

#include "engine/Time.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "meta/map/MapCameraController.h"
#include "meta/map/MapManager.h"
#include "meta/map/tiles/Tile.h"
#include "ui/attention/AttentionManager.h"

#include <algorithm>

namespace game {

namespace {

constexpr std::size_t MaxFingers = 2;

// Shares of the screen's height, so that gestures feel the same on every screen.
constexpr float PanThreshold = 0.01f;
constexpr float ZoomThreshold = 0.015f;
constexpr float DoubleClickDistance = 0.02f;
constexpr Seconds DoubleClickTime = 0.5s;

constexpr std::size_t DragSamples = 10;
// Share of the speed that each frame keeps.
constexpr float GlideFriction = 0.9f;
// In pixels a second.
constexpr float SlowestGlide = 10;
// Above so many screen heights a second a finger comes down to stop the map, not to buy what lies there.
constexpr float CaughtGlide = 0.2f;

float InScreenHeights(float pixels)
{
    return pixels / Screen::Size().y;
}

} // namespace

void MapInputSystem::Initialize()
{
    _isActive = true;
    _fingers.reserve(MaxFingers);
    _dragged.reserve(DragSamples);
    _attentionManager.InputLocked.Add(this, &MapInputSystem::OnInputLocked);
    _attentionManager.InputUnlocked.Add(this, &MapInputSystem::OnInputUnlocked);
}

void MapInputSystem::Tick()
{
    if (!_isActive)
        return;
    AddBeganFingers();
    FollowFingers();
    // In this order, since a finger may move and be lifted in the same frame, which is no tap.
    BeginGestures();
    RemoveLiftedFingers();
    if (!_isClickOnly)
        MoveMap();
}

// If the first finger is on a button, the second one doesn't drag the map.
void MapInputSystem::AddBeganFingers()
{
    const std::span<const Touch> touches = Input::Touches();
    for (const Touch& touch : touches.first(std::min(touches.size(), MaxFingers))) {
        if (_fingers.size() == MaxFingers)
            return;
        // Only a touch that begins now is taken up. One held down since touches were locked has to
        // be lifted and put down again.
        if (touch.Phase == TouchPhase::Began && !IsTouchOverUI(touch.Position))
            AddFinger({.Id = touch.Id, .Start = touch.Position, .Position = touch.Position});
        else if (_fingers.empty())
            return;
    }
}

void MapInputSystem::FollowFingers()
{
    for (Finger& finger : _fingers)
        for (const Touch& touch : Input::Touches())
            if (touch.Id == finger.Id)
                finger.Position = touch.Position;
}

void MapInputSystem::RemoveLiftedFingers()
{
    // Backwards, because removing a finger shifts those after it. If both are lifted at once, the
    // first removal turns a zoom into a pan and the second ends it, without samples and so without
    // a glide.
    for (std::size_t i = _fingers.size(); i-- > 0;) {
        const auto touch = std::ranges::find(Input::Touches(), _fingers[i].Id, &Touch::Id);
        if (touch == Input::Touches().end())
            RemoveFinger(i, TouchPhase::Cancelled);
        else if (!touch->IsDown())
            RemoveFinger(i, touch->Phase);
    }
}

void MapInputSystem::AddFinger(const Finger& finger)
{
    if (IsLocked())
        return;
    _mapCamera.CancelCameraFocus();
    _fingers.push_back(finger);
    if (_fingers.size() == 1) {
        // Has to be read before `_gesture` is overwritten below.
        _hasCaughtMap = _gesture == Gesture::InertiaScroll && _mapSpeed > CaughtGlide;
        _mapCamera.OnInertiaScrollDisabled(Screen::Size() / 2.0f);
        _mapCamera.OnClickEnabled();
        _gesture = Gesture::Click;
        return;
    }
    _fingers.front().Start = _fingers.front().Position;
    _startGap = Gap();
    if (_gesture == Gesture::Pan)
        BeginPan();
}

void MapInputSystem::RemoveFinger(std::size_t index, TouchPhase phase)
{
    const Vec2 position = _fingers[index].Position;
    _fingers.erase(_fingers.begin() + static_cast<std::ptrdiff_t>(index));
    _lastInputTime = Time::UnscaledNow();
    if (_fingers.empty()) {
        if (_gesture == Gesture::Click)
            EndClick(position, phase);
        else if (_gesture == Gesture::Pan)
            EndPan(position);
    } else if (_gesture == Gesture::Zoom) {
        EndZoom();
    } else if (_gesture == Gesture::Pan) {
        // The first finger may be another one now, and the map would jump to it if the held point
        // weren't taken anew.
        BeginPan();
    }
}

void MapInputSystem::BeginGestures()
{
    if (_fingers.size() == 1 && _gesture != Gesture::Pan) {
        const Finger& finger = _fingers.front();
        // On a screen 2000 pixels high a pan begins at 20 pixels, a zoom at 30.
        if (InScreenHeights(glm::distance(finger.Start, finger.Position)) >= PanThreshold)
            BeginPan();
    } else if (_fingers.size() == 2 && _gesture != Gesture::Zoom) {
        if (InScreenHeights(std::abs(Gap() - _startGap)) >= ZoomThreshold)
            BeginZoom();
    }
}

void MapInputSystem::MoveMap()
{
    switch (_gesture) {
    case Gesture::Pan:
        _mapCamera.PanCamera(_fingers.front().Position);
        AddSample(_fingers.front().Position);
        break;
    case Gesture::Zoom:
        // Positive when the fingers come together, which enlarges the view: from 600 to 500 pixels
        // at a height of 2000 gives 0.05.
        _mapCamera.ZoomCamera(InScreenHeights(_startGap - Gap()), Pivot());
        break;
    case Gesture::InertiaScroll:
        Glide();
        break;
    default:
        break;
    }
}

void MapInputSystem::BeginPan()
{
    _gesture = Gesture::Pan;
    _fingers.front().Start = _fingers.front().Position;
    _dragged.clear();
    _mapCamera.OnPanEnabled(_fingers.front().Position);
}

void MapInputSystem::AddSample(Vec2 finger)
{
    if (_dragged.size() == DragSamples)
        _dragged.erase(_dragged.begin());
    _dragged.push_back({.Position = finger, .Time = Time::UnscaledNow()});
}

void MapInputSystem::EndPan(Vec2 finger)
{
    _gesture = Gesture::None;
    _mapCamera.OnPanDisabled(finger);
    // The last move may have come together with the lift.
    if (!_dragged.empty() && finger != _dragged.back().Position)
        AddSample(finger);
    if (_dragged.size() < 2)
        return;
    const Sample &first = _dragged.front(), &last = _dragged.back();
    // Over at most the last ten samples, so 300 pixels in 0.15 s make 2000 pixels a second. A
    // finger that rests still adds a sample each frame, and after ten of them the speed is 0.
    _glideSpeed = (last.Position - first.Position) / (last.Time - first.Time).count();
    _glidePosition = finger;
    _gesture = Gesture::InertiaScroll;
}

void MapInputSystem::Glide()
{
    if (glm::length(_glideSpeed) < SlowestGlide) {
        _gesture = Gesture::None;
        _mapCamera.OnInertiaScrollDisabled(_glidePosition);
        return;
    }
    const Vec2 before(_mapCamera.transform().Position());
    _glidePosition += _glideSpeed * Time::UnscaledDelta().count();
    _mapCamera.PanCamera(_glidePosition);
    // Measured on the map, not taken from `_glideSpeed`, since the map may already stand at its
    // border. A tap there still counts as a click.
    const float way = glm::distance(before, Vec2(_mapCamera.transform().Position()));
    // The view is twice the size high. A way of 0.1 at size 5 in 0.02 s gives 0.5 heights a
    // second, which is above `CaughtGlide`.
    _mapSpeed = way / (2 * _mapCamera.camera().Size() * Time::UnscaledDelta().count());
    // Once a frame, whatever its length: 2000 pixels a second fall below 10 after 51 frames.
    _glideSpeed *= GlideFriction;
}

void MapInputSystem::BeginZoom()
{
    _gesture = Gesture::Zoom;
    // Measured anew, so that the zoom starts from 0 and doesn't jump by the threshold.
    _startGap = Gap();
    _mapCamera.OnZoomEnabled(Pivot());
}

void MapInputSystem::EndZoom()
{
    _mapCamera.OnZoomDisabled(_fingers.front().Position);
    BeginPan();
}

void MapInputSystem::EndClick(Vec2 position, TouchPhase phase)
{
    _gesture = Gesture::None;
    // Ends what `OnClickEnabled()` began, since the limits are open from the first touch on.
    _mapCamera.OnPanDisabled(position);
    // The system cancels the touch when a call comes in, for example.
    if (phase == TouchPhase::Ended && !_hasCaughtMap && !IsTouchOverUI(position))
        OnClick(position);
}

void MapInputSystem::OnClick(Vec2 position)
{
    if (_areTilesClickable)
        if (const Tile* tile = _mapManager.FindTileAt(Vec2(_mapCamera.camera().ToWorld(position)))) {
            _mapManager.OnTileClicked(tile->Cell());
            // A tap on a tile between two taps beside tiles keeps them from counting as a double
            // click.
            _lastVoidClickTime = 0s;
            return;
        }
    OnVoidClicked(position);
}

void MapInputSystem::OnVoidClicked(Vec2 position)
{
    if (_isClickOnly)
        return;
    const bool isDoubleClick = _lastVoidClickTime > 0s &&
                               Time::UnscaledNow() - _lastVoidClickTime < DoubleClickTime &&
                               InScreenHeights(glm::distance(_lastVoidClick, position)) < DoubleClickDistance;
    if (isDoubleClick)
        _mapCamera.FocusCameraToDefaultOrMax();
    _lastVoidClick = position;
    // 0 stands for no earlier tap, so a third quick tap begins a new pair.
    _lastVoidClickTime = isDoubleClick ? 0s : Time::UnscaledNow();
}

bool MapInputSystem::IsTouchOverUI(Vec2 position)
{
    Canvas::FindHits(position, _hits);
    return !_hits.empty();
}

void MapInputSystem::LockTouches(MapInputSystemLockerType locker)
{
    ForgetFingers();
    _lockers.insert(locker);
}

void MapInputSystem::UnlockTouches(MapInputSystemLockerType locker)
{
    ForgetFingers();
    // Removes the entry of this locker alone, so the locks of others stay in place.
    _lockers.erase(locker);
}

void MapInputSystem::ForgetFingers()
{
    _fingers.clear();
    _gesture = Gesture::None;
}

Seconds MapInputSystem::GetLastInputTime()
{
    // A finger that is held down counts as input up to now.
    if (!_fingers.empty())
        _lastInputTime = Time::UnscaledNow();
    return _lastInputTime;
}

float MapInputSystem::Gap() const
{
    return glm::distance(_fingers.front().Position, _fingers.back().Position);
}

Vec2 MapInputSystem::Pivot() const
{
    return (_fingers.front().Position + _fingers.back().Position) / 2.0f;
}

} // namespace game
