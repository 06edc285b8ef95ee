#include "level_scene/GameplayCameraManager.h"

#include "board/level/LevelSignals.h"
#include "engine/Frame.h"
#include "engine/Time.h"
#include "engine/container/SignalBus.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/Transform.h"

#include <algorithm>
#include <iterator>

namespace game {

REGISTER_COMPONENT(GameplayCameraManager);

const CameraZoom CameraZoom::Discoballs{0.94f, 1.275s, Ease::OutCubic, 0.5s, Ease::OutBack()};
const CameraZoom CameraZoom::Hammer{1.05f, 0.97s, Ease::OutCubic, 0.1s, Ease::OutBack()};
const CameraZoom CameraZoom::Cutter{1.03f, 1.74s, Ease::OutCubic, 0.25s, Ease::OutCubic};
const CameraZoom CameraZoom::Chilibomb{1.05f, 2.3s, Ease::OutCubic, 0.3s, Ease::OutCubic};
const CameraZoom CameraZoom::OutOfMoves{1.1f, 1.5s, Ease::OutCubic, 1.0s, Ease::OutCubic};

namespace {

// On tall screens the board is as wide as the screen. On wider ones the view keeps its height, and there is
// room beside the board.
constexpr float tallAspect = 2.1635513f;
constexpr float tallSize = 10.2f;
constexpr float leastSize = 9.0f;

// Added to the camera's size before and after a level.
constexpr float distance = 0.8f;

struct ShakeData {
    CameraShake Cause;
    // In cells.
    float Strength;
    Seconds Duration;
    // How far the size swings, as a part of it.
    float ZoomAmount;
};

constexpr ShakeData shakes[] = {
    {CameraShake::DiscoDiscoPop,    0.3f,  0.7s,  0.06f},
    {CameraShake::HelibombHit,      0.1f,  0.1s,  0.01f},
    {CameraShake::RocketRocketPop,  0.3f,  0.35s, 0.01f},
    {CameraShake::TntRocketPop,     0.3f,  0.4s,  0.03f},
    {CameraShake::DiscoballPop,     0.1f,  0.1s,  0.01f},
    {CameraShake::RocketPop,        0.2f,  0.3s,  0.02f},
    {CameraShake::TntPop,           0.3f,  0.3s,  0.03f},
    {CameraShake::TntTntPop,        0.4f,  0.5s,  0.03f},
    {CameraShake::HelibombIgnition, 0.1f,  0.1s,  0.01f},
    {CameraShake::PreLevelCreation, 0.1f,  0.1s,  0.01f},
    {CameraShake::Hammer,           0.5f,  0.4s,  0.03f},
    {CameraShake::Cutter,           0.15f, 1.5s,  0.03f},
    {CameraShake::ChilibombPop,     0.5f,  0.3s,  0.03f},
};

} // namespace

float GameplayCameraManager::OrthographicSizeFor(Vec2 screen)
{
    return std::max(leastSize, screen.y / screen.x / tallAspect * tallSize);
}

Rect GameplayCameraManager::GetCameraBoundsInWorld() const
{
    const Vec2 half(_size * Camera::Aspect(), _size);
    const Vec2 center(transform().ToWorld(_home));
    return {center - half, center + half};
}

void GameplayCameraManager::Awake()
{
    _home = _mount.LocalPosition();
    FitScreen();
    _bus.Subscribe(this, &GameplayCameraManager::OnShakeRequested);
}

void GameplayCameraManager::Tick()
{
    if (Screen::Size() != _screen)
        FitScreen();
}

void GameplayCameraManager::FitScreen()
{
    _screen = Screen::Size();
    _size = OrthographicSizeFor(_screen);
    _topCamera.SetSize(_size);
    Rest();
    if (_zoomCount > 0) {
        _camera.SetSize(_size * _zoomRatio);
        _mount.SetLocalPosition(_zoomPlace);
    }
}

// Ends all motions of the camera and shows the usual view.
void GameplayCameraManager::Rest()
{
    Tween::Kill(&_camera);
    Tween::Kill(&_mount);
    _camera.SetSize(_size);
    _mount.SetLocalPosition(_home);
    StopShaking();
}

void GameplayCameraManager::StopShaking()
{
    _shake.Kill();
    _camera.transform().SetLocalPosition(Vec3(0));
}

void GameplayCameraManager::Reset()
{
    ++_level;
    _zoomCount = 0;
    _hasLevelEnded = false;
    Rest();
    _camera.SetSize(_size + distance);
}

Task<> GameplayCameraManager::PlayEnterAnimations()
{
    co_await _camera.SizeTo(_size, 0.8s, Ease::OutQuad).SetDelay(0.15s);
}

void GameplayCameraManager::PlayExitAnimations()
{
    _hasLevelEnded = true;
    Launch(ZoomOutAtEnd());
}

Task<> GameplayCameraManager::ZoomOutAtEnd()
{
    const int level = _level;
    co_await Until([this, level] { return _zoomCount == 0 || level != _level; });
    if (level != _level)
        co_return;
    _camera.SizeTo(_size + distance, 0.8s, Ease::InOutSine).SetDelay(0.15s).OnStart([this] {
        StopShaking();
        if (_zoomCount > 0) {
            Tween::Kill(&_mount);
            _mount.SetLocalPosition(_home);
            _camera.SetSize(_size);
        }
    });
}

Tween GameplayCameraManager::Zoom(float size, const Vec3& position, Seconds duration, Ease ease)
{
    // Without this a longer zoom that began earlier would go on after this one has ended. Kill() resumes the
    // task that awaits the old zoom, and that task may begin another zoom at once; therefore the loop.
    while (_zoom.IsPlaying())
        _zoom.Kill();
    Tween::Kill(&_camera);
    _camera.SizeTo(size, duration, ease);
    _zoom = _mount.LocalMoveTo(position, duration, ease);
    return _zoom;
}

Task<> GameplayCameraManager::ZoomIn(CameraZoom zoom, Vec2 pivot)
{
    ++_zoomCount;
    const Vec3 toPivot = transform().ToLocal(Vec3(pivot, 0)) - _home;
    _zoomRatio = zoom.Ratio;
    _zoomPlace = _home + toPivot * (1 - zoom.Ratio);
    co_await Zoom(_size * _zoomRatio, _zoomPlace, zoom.InDuration, zoom.InEase);
}

Task<> GameplayCameraManager::ZoomBack(CameraZoom zoom)
{
    const int level = _level;
    co_await Zoom(_size, _home, zoom.BackDuration, zoom.BackEase);
    if (level == _level)
        --_zoomCount;
}

Task<> GameplayCameraManager::ZoomInAndBack(CameraZoom zoom)
{
    const int level = _level;
    co_await ZoomIn(zoom);
    if (level == _level)
        co_await ZoomBack(zoom);
}

void GameplayCameraManager::OnShakeRequested(const RequestCameraShakeSignal& signal)
{
    const auto* const data = std::ranges::find(shakes, signal.Shake, &ShakeData::Cause);
    if (_hasLevelEnded || data == std::end(shakes))
        return;

    // A running shake that ends later than the new one goes on. Otherwise the new one replaces it, with half
    // of its own strength.
    float strength = data->Strength;
    if (_shake.IsPlaying()) {
        if (_shakeEnd - Time::Now() > data->Duration)
            return;
        strength *= 0.5f;
    }

    if (_zoomCount == 0) {
        _sizeShake.Kill();
        _camera.SetSize(_size);
        _sizeShake = _camera.ShakeSize(
            {.Strength = Vec4(_size * data->ZoomAmount, 0, 0, 0), .Vibrato = 90, .RandomnessDegrees = 100},
            data->Duration);
    }
    StopShaking();
    _shake = _camera.transform().ShakePosition(
        {
            .Strength = {strength, strength, 0, 0},
            .Vibrato = 45,
            .RandomnessDegrees = 100,
            .randomness = Tween::Randomness::Harmonic
    },
        data->Duration);
    _shakeEnd = Time::Now() + data->Duration;
}

} // namespace game
