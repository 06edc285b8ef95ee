#pragma once

#include "engine/container/Hooks.h"
#include "engine/scene/Component.h"
#include "engine/tasks/Task.h"
#include "engine/tweens/Tween.h"

namespace game {

using namespace engine;

struct RequestCameraShakeSignal;

// A zoom of the camera, and the way back to the usual view.
struct CameraZoom {
    // Size of the view relative to the usual one. Above 1 more of the board is seen.
    float Ratio;
    Seconds InDuration;
    Ease InEase;
    Seconds BackDuration;
    Ease BackEase;

    static const CameraZoom Discoballs;
    static const CameraZoom Hammer;
    static const CameraZoom Cutter;
    static const CameraZoom Chilibomb;
    // While the player is asked whether he wants to go on.
    static const CameraZoom OutOfMoves;
};

// The camera that looks at the board. It comes a little closer when a level begins, shakes with explosions
// and draws back at the end. A second one, for what flies above all else, keeps the usual view. This object
// is the parent of both, and of all that keeps its place on the screen.
class GameplayCameraManager : public Component, public Tickable {
public:
    // Half the height of the usual view, in cells: so much that every board fits on every screen.
    float OrthographicSize() const { return _size; }
    static float OrthographicSizeFor(Vec2 screen);
    // The usual view.
    Rect GetCameraBoundsInWorld() const;
    const Camera& BoardCamera() const { return _camera; }

    // Prepares the camera for a new level: ends all its motions and zooms out a little, until
    // PlayEnterAnimations().
    void Reset();
    Task<> PlayEnterAnimations();
    // Zooms out a little. Explosions don't shake the camera any more until Reset().
    void PlayExitAnimations();

    // Each ZoomIn needs a ZoomBack. In between, explosions move the camera but don't change its zoom.
    Task<> ZoomIn(CameraZoom zoom, Vec2 pivot = Vec2(0));
    Task<> ZoomBack(CameraZoom zoom);
    Task<> ZoomInAndBack(CameraZoom zoom);

    void Tick() override;

private:
    void Awake() override;
    void FitScreen();

    void OnShakeRequested(const RequestCameraShakeSignal& signal);
    Tween Zoom(float size, const Vec3& position, Seconds duration, Ease ease);
    Task<> ZoomOutAtEnd();
    void Rest();
    void StopShaking();

    SignalBus& _bus = inject;

    Camera& _camera = field("camera");
    // The camera's parent. Zooms move the mount, explosions shake the camera within it.
    Transform& _mount = field("mount");
    Camera& _topCamera = field("topCamera");

    Vec2 _screen{0, 0};
    float _size = 0;
    // Where _mount rests, relative to this object.
    Vec3 _home{0};

    // Counts the levels, so that a running zoom notices that its level is over.
    int _level = 0;
    int _zoomCount = 0;
    // The camera's size after the last ZoomIn, compared to the usual one, and the mount's position.
    float _zoomRatio = 1;
    Vec3 _zoomPlace{0};
    bool _hasLevelEnded = false;

    // Moves _mount.
    Tween _zoom;
    Tween _shake;
    Tween _sizeShake;
    Seconds _shakeEnd{0};
};

} // namespace game
