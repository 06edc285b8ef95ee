/*
 * Simulates the flight of a helibomb step by step: thrust along the heading and steering towards
 * the target change a velocity, which then moves the position. Begin resets all state and picks
 * the first heading, and each Move advances the flight by one step. Move measures the angle to the
 * target before anything else, because steering, braking and the speed limit at the edge read it.
 * TurnToOtherTarget only sets a clock below zero, from which the next steps derive braking and
 * recovery.
 */
#include "specials/helibomb/HelibombMotion.h"

#include "app/util/MathExtensions.h"
#include "board/data/LevelConstants.h"
#include "engine/Random.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

namespace game {

namespace {

constexpr float shortestLiftOff = 0.5f;
constexpr float initialSpeed = 3;
constexpr float liftOffAcceleration = 10;
constexpr float acceleration = 20;
constexpr float steeringForce = 7;
constexpr float strongestSteering = 90;
constexpr float weakestSteeringDirection = 0.8f;

constexpr float brakingTime = 0.25f;
// Time after braking until the force is full again.
constexpr float recoveryTime = 0.4f;
// A slower helibomb turns to its new target without braking.
constexpr float speedWorthBraking = 4;

// All squared.
constexpr float arrivalDistance = 0.2304f;
constexpr float pullDistance = 0.5f;
constexpr float besideTarget = 1.1f;
constexpr float closeToTarget = 9.1f;

Vec2 Normalized(Vec2 vector)
{
    const float length = glm::length(vector);
    return length > 1e-5f ? vector / length : Vec2(0, 0);
}

float LengthSqr(Vec2 vector)
{
    return glm::dot(vector, vector);
}

float AngleBetween(Vec2 a, Vec2 b)
{
    // Rounding can push the dot product slightly past 1, where acos gives NaN, hence the clamp. A
    // vector without direction yields 90 degrees here, which is why AngleOrZero exists.
    return glm::degrees(std::acos(std::clamp(glm::dot(Normalized(a), Normalized(b)), -1.0f, 1.0f)));
}

// Returns 0 if one of the vectors has no direction.
float AngleOrZero(Vec2 a, Vec2 b)
{
    return Normalized(a) == Vec2(0, 0) || Normalized(b) == Vec2(0, 0) ? 0 : AngleBetween(a, b);
}

Vec2 Turned(Vec2 direction, float degrees)
{
    // Only the angle survives, so the length of the given vector is lost.
    return Vec2(GetDirectionFromAngleInDegrees(GetZAxisAngleInDegrees(direction) + degrees));
}

Vec2 Capped(Vec2 velocity, float speed)
{
    const float length = glm::length(velocity);
    return length > speed ? velocity * (speed / length) : velocity;
}

float Smoothstep(float t)
{
    t = std::clamp(t, 0.0f, 1.0f);
    return t * t * (3 - 2 * t);
}

} // namespace

void HelibombMotion::Begin(const Start& start, Vec2 target, const Rect& area)
{
    *this = {};
    _area = area;
    _position = start.Position;
    _height = start.Height;
    // Set before ChooseHeading, which may lengthen it.
    _liftOffTime = shortestLiftOff;
    ChooseHeading(start, target);
    _velocity *= start.SpeedFactor;
    const float way = start.Heading.x;
    const bool isLeaving =
        (way < 0 && start.Column == 0) || (way > 0 && start.Column == LevelConstants::MaxWidth - 1);
    if (isLeaving && start.Height == 0)
        _velocity *= 0.5f;
}

void HelibombMotion::ChooseHeading(const Start& start, Vec2 target)
{
    const Vec2 toTarget = Normalized(target - _position);
    if (LengthSqr(start.Heading) < 1e-10f) {
        // At the two outer columns the side depends on whether the target lies above or below,
        // elsewhere on chance. The velocity stays zero, so the helibomb starts from rest and only
        // thrust sets it moving.
        const bool turnsRight = start.Column == LevelConstants::MaxWidth - 1 ? toTarget.y < 0
                                : start.Column == 0                          ? toTarget.y > 0
                                                                             : Random::Chance(0.5f);
        _heading = Turned(toTarget, turnsRight ? -90.0f : 90.0f);
        return;
    }

    // Takes a bend instead of flying straight into a near target.
    const float bend =
        AngleBetween(start.Heading, Turned(toTarget, 30)) > AngleBetween(start.Heading, Turned(toTarget, -30))
            ? -30.0f
            : 30.0f;
    // Squared, and measured from the point that lies one heading ahead of the start. With the
    // heading (0, 1) and a target two units straight up this is 1, which counts as beside the
    // target.
    const float distance = LengthSqr(target - (_position + start.Heading));
    const auto isAligned = [](float a, float b) { return NearlyEqual(a, b, 1e-4f); };
    const bool isStraightAhead = AngleOrZero(start.Heading, toTarget) <= 90 &&
                                 ((start.Heading.x != 0 && isAligned(_position.y, target.y)) ||
                                  (start.Heading.y != 0 && isAligned(_position.x, target.x)));
    if (distance <= besideTarget) {
        _heading = Turned(toTarget, bend);
        _velocity = _heading * initialSpeed;
    } else if (distance <= closeToTarget && isStraightAhead) {
        // Unlike the other two cases, this one leaves the velocity at zero.
        _heading = Turned(toTarget, bend);
    } else {
        _heading = start.Heading;
        _velocity = _heading * initialSpeed;
        if (distance <= closeToTarget)
            _liftOffTime += 0.5f * distance / 16;
    }
}

HelibombMotion::Progress HelibombMotion::Move(Vec2 target, float maxSpeed, Seconds step)
{
    const Vec2 toTarget = Normalized(target - _position);
    const float distanceSqr = LengthSqr(target - _position);
    // Uses the heading that the previous step left behind.
    _angle = AngleOrZero(toTarget, _heading);
    ChangeHeight(toTarget, distanceSqr, step.count());

    if (distanceSqr <= arrivalDistance && HasLiftedOff() && !IsBraking()) {
        // If the target lies 30 degrees or more off the heading, the helibomb is already passing
        // it and arrives without hovering. Otherwise it stops halfway to the target for one call,
        // in which Steer doesn't run, and the next call within reach reports the arrival.
        if (_hasHovered || _angle >= 30)
            return Progress::Arrived;
        _hasHovered = true;
        _position = (_position + target) * 0.5f;
        return Progress::Hovering;
    }
    Steer(toTarget, distanceSqr, maxSpeed, step.count());
    return Progress::Flying;
}

void HelibombMotion::TurnToOtherTarget()
{
    // The new target gets a hovering frame of its own.
    _hasHovered = false;
    if (glm::length(_velocity) > speedWorthBraking)
        _sinceBraking = -brakingTime;
}

// It rises at once, but sinks only while it flies to its target.
void HelibombMotion::ChangeHeight(Vec2 toTarget, float distanceSqr, float step)
{
    const bool isSinking = HasLiftedOff() && !IsBraking();
    // The square of the distance goes in, so sinking starts one unit away: at a distance of 0.5
    // the wanted height is Smoothstep(0.25), about 0.16.
    const float wanted = isSinking ? Smoothstep(distanceSqr) : 1;
    if (_height < wanted) {
        _height = std::min(wanted, _height + step * (HasLiftedOff() ? 8.0f : 3.0f));
    } else if (isSinking) {
        // From 0 for flying straight at the target to 1 for flying straight away. Beyond 0.5 the
        // height stays as it is. At 45 degrees, 0.25, half of the excess height may remain after
        // the step, and it never sinks by more than the way flown in the step.
        const float turn = AngleOrZero(toTarget, _velocity) / 180;
        if (turn <= 0.5f)
            _height =
                std::max(wanted + (_height - wanted) * 2 * turn, _height - glm::length(_velocity) * step);
    }
}

void HelibombMotion::Steer(Vec2 toTarget, float distanceSqr, float maxSpeed, float step)
{
    float steering = steeringForce, thrust = acceleration;
    if (!HasLiftedOff()) {
        // Halfway through the lift-off steering has a quarter of its force, 1.75, and thrust is
        // 15.
        const float part = _time / _liftOffTime;
        steering *= part * part;
        thrust = std::lerp(liftOffAcceleration, acceleration, part);
    }
    if (!IsBraking()) {
        // The clock starts at infinity, so a helibomb that has never braked has its full force.
        const float recovered = std::min(_sinceBraking / recoveryTime, 1.0f);
        steering *= recovered;
        thrust *= recovered;
    } else if (HasLiftedOff()) {
        // Runs from -1 to 0, so the brake takes hold gradually. It takes at most 7 percent of the
        // velocity per call, and that only if the target lies right behind.
        const float left = _sinceBraking / brakingTime;
        steering *= 0.1f;
        thrust = 0;
        _velocity *= 1 - 0.07f * (1 - left * left) * _angle / 180;
    }
    // Close to the target the steering grows up to fivefold, so that the helibomb doesn't circle
    // around it: the factor is 1 at a squared distance of 0.5, 3 at 0.3652 and 5 at 0.2304.
    if (HasLiftedOff() && !IsBraking() && distanceSqr <= pullDistance)
        steering *= 1 + 4 * std::min((pullDistance - distanceSqr) / (pullDistance - arrivalDistance), 1.0f);
    // Grows with the speed, because a fast helibomb needs more force for the same bend: 70 at
    // speed 10, but 90 instead of 105 at speed 15.
    steering = std::min(steering * std::max(glm::length(_velocity), 1.0f), strongestSteering);

    _velocity += (_heading * thrust + GetSteeringDirection(toTarget) * steering) * step;
    // Has to come before the position changes, since it looks at where this velocity would lead.
    StayInside(step);
    _velocity = Capped(_velocity, maxSpeed);
    _position += _velocity * step;
    _distance += glm::length(_velocity) * step;
    _heading = Normalized(_velocity);
    _time += step;
    _sinceBraking += step;
}

Vec2 HelibombMotion::GetSteeringDirection(Vec2 toTarget) const
{
    if (_angle <= 5)
        return {0, 0};
    // If the target lies right behind, it turns towards the middle.
    if (_angle > 170) {
        // The difference used below would point almost straight back here and brake the helibomb
        // rather than turn it, so it steers at a right angle to its heading.
        const Vec2 left{-_heading.y, _heading.x};
        return glm::dot(left, _area.Center() - _position) > 0 ? left : -left;
    }
    // The difference of two unit vectors shrinks with the angle, to about 0.09 at 5 degrees.
    // Raising it to 0.8 keeps small corrections effective.
    const Vec2 direction = toTarget - _heading;
    return glm::length(direction) < weakestSteeringDirection
               ? Normalized(direction) * weakestSteeringDirection
               : direction;
}

// The more directly it flies out, the more it is pushed back.
void HelibombMotion::StayInside(float step)
{
    const Vec2 next = _position + _velocity * step;
    if (next.x > _area.Min.x && next.x < _area.Max.x && next.y > _area.Min.y && next.y < _area.Max.y)
        return;
    const auto push = [&](Vec2 inwards) {
        // Flying straight out gives the full push of 30 per second, flying along the edge half of
        // it.
        return inwards * (step * 30 * AngleBetween(_velocity, inwards) / 180);
    };
    Vec2 force{0, 0};
    if (_velocity.y != 0)
        force += next.y < _area.Min.y ? push({0, 1}) : next.y > _area.Max.y ? push({0, -1}) : Vec2(0);
    if (_velocity.x != 0)
        force += next.x < _area.Min.x ? push({1, 0}) : next.x > _area.Max.x ? push({-1, 0}) : Vec2(0);
    // The further it has to turn, the slower it may fly out here: 15 when it heads for the target,
    // 8 when the target lies right behind.
    _velocity = Capped(_velocity + force, MaxSpeed - 7 * std::min(_angle / 180, 1.0f));
}

} // namespace game
