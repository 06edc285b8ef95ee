#pragma once

#include "engine/Types.h"

#include <limits>

namespace game {

using namespace engine;

// How a helibomb flies: it lifts off, gathers speed where it heads and steers towards its target, which may
// move or change. World units, seconds and degrees.
class HelibombMotion {
public:
    struct Start {
        Vec2 Position;
        // The direction in which it sets off; a longer vector makes it faster. Zero lets it begin with a bend
        // to one side of its target.
        Vec2 Heading{0, 0};
        float SpeedFactor = 1;
        // From 0, on the ground, to 1.
        float Height = 0;
        // The column where it starts. At the edges of the largest board it turns inwards, or sets off more
        // slowly if it starts on the ground.
        int Column = 4;
    };
    // The helibomb is gently pushed back where it leaves the area.
    void Begin(const Start& start, Vec2 target, const Rect& area);

    enum class Progress {
        Flying,
        // The helibomb is at its target, and is shown there for one frame before it counts as arrived.
        Hovering,
        Arrived,
    };
    Progress Move(Vec2 target, float maxSpeed, Seconds step);
    // Call it when the helibomb has got another target. If it flies fast, it brakes first.
    void TurnToOtherTarget();

    Vec2 Position() const { return _position; }
    float Height() const { return _height; }
    // The way so far.
    float Distance() const { return _distance; }

    static constexpr float MaxSpeed = 15;

private:
    void ChooseHeading(const Start& start, Vec2 target);
    void ChangeHeight(Vec2 toTarget, float distanceSqr, float step);
    void Steer(Vec2 toTarget, float distanceSqr, float maxSpeed, float step);
    Vec2 GetSteeringDirection(Vec2 toTarget) const;
    void StayInside(float step);

    bool HasLiftedOff() const { return _time > _liftOffTime; }
    bool IsBraking() const { return _sinceBraking <= 0; }

    Rect _area;
    Vec2 _position{0, 0};
    Vec2 _velocity{0, 0};
    Vec2 _heading{0, 0};
    // Between the heading and the target.
    float _angle = 0;
    float _height = 0;
    float _distance = 0;
    float _time = 0;
    float _liftOffTime = 0;
    // Below 0 while it brakes.
    float _sinceBraking = std::numeric_limits<float>::infinity();
    bool _hasHovered = false;
};

} // namespace game
