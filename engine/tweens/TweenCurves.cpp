/*
 * Turns the progress of a tween into a punch, a shake or a place on a curve. PunchAt() and Shaking
 * work from the progress and fixed settings alone, so the same progress gives the same result in
 * either direction. TweenPath has to be measured first: Begin() must run after the last point was
 * added and before At(), which uses the measured lengths to find the segment for a share of the
 * way.
 */
#include "engine/tweens/TweenCurves.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <numbers>

namespace engine {

namespace {

constexpr float halfTurn = std::numbers::pi_v<float>;
// More steps make the speed more even, but Begin() has to measure each of them.
constexpr int stepsOfSegment = 10;

} // namespace

// Whole cycles bring sine and cosine back to where they began, so the value is 0 at both ends.
// With elasticity 0 and one cycle, progress 0.5 gives 0.75 * 1, and the value never changes sign.
float PunchAt(float progress, int cycles, float elasticity)
{
    const float angle = 2 * halfTurn * static_cast<float>(cycles) * progress;
    const float bothSides = std::sin(angle), oneSide = (1 - std::cos(angle)) / 2;
    return (1 - progress * progress) * (elasticity * bothSides + (1 - elasticity) * oneSide);
}

Shaking::Shaking(const Tween::ShakeData& data, Seconds duration, std::uint32_t seed)
    : _swings(
          std::max(2, static_cast<int>(std::lround(static_cast<float>(data.Vibrato) * duration.count())))),
      _randomness(data.RandomnessDegrees * halfTurn / 180), _seed(seed), _hasX(data.Strength.x != 0),
      _hasY(data.Strength.y != 0), _isFading(data.fading == Tween::Fading::On),
      _isHarmonic(data.randomness == Tween::Randomness::Harmonic)
{
}

float Shaking::Chance(int index, std::uint32_t salt) const
{
    std::uint32_t bits = _seed + static_cast<std::uint32_t>(index) * 0x9E3779B9u + salt * 0x85EBCA6Bu;
    bits = (bits ^ bits >> 16) * 0x7FEB352Du;
    bits = (bits ^ bits >> 15) * 0x846CA68Bu;
    // The upper 24 bits fit a float exactly and give -1 up to just below 1.
    return static_cast<float>((bits ^ bits >> 16) >> 8) / 0x1p23f - 1;
}

// Each one points away from the last, and turns from that line by chance.
Vec4 Shaking::Swing(int index) const
{
    // Rest at both ends lets the shake start from the unchanged value and return to it.
    if (index <= 0 || index >= _swings)
        return Vec4(0);
    const float side = index % 2 == 0 ? 1.0f : -1.0f;
    const float strength = _isHarmonic ? 1 : 0.75f + 0.25f * Chance(index, 1);
    // On a single axis, a turned direction would lose strength to the axis that doesn't move.
    if (!_hasX || !_hasY)
        return Vec4(side * strength);
    const float turn = _isHarmonic ? side * std::abs(Chance(index, 2)) : Chance(index, 2);
    const float angle = Chance(0, 3) * halfTurn + turn * _randomness;
    return side * strength * Vec4(std::cos(angle), std::sin(angle), 1, 1);
}

Vec4 Shaking::At(float progress) const
{
    // With 5 swings, progress 0.5 is place 2.5, halfway between swings 2 and 3.
    const float place = std::clamp(progress, 0.0f, 1.0f) * static_cast<float>(_swings);
    const int swing = static_cast<int>(place);
    const float t = place - static_cast<float>(swing);
    const float smooth = t * t * (3 - 2 * t);
    const Vec4 offset = Swing(swing) * (1 - smooth) + Swing(swing + 1) * smooth;
    return _isFading ? offset * (1 - progress) : offset;
}

void TweenPath::Begin(const Vec4& start)
{
    _start = start;
    // Two points give 21 entries: the 0 at the start and ten steps for each segment.
    _ways.assign(1, 0);
    Vec4 last = start;
    for (int segment = 0; segment < static_cast<int>(_points.size()); ++segment)
        for (int step = 1; step <= stepsOfSegment; ++step) {
            const Vec4 next = Between(segment, static_cast<float>(step) / stepsOfSegment);
            _ways.push_back(_ways.back() + glm::length(next - last));
            last = next;
        }
}

// Beyond the ends it goes straight on.
Vec4 TweenPath::Point(int index) const
{
    const int last = static_cast<int>(_points.size());
    if (index < 0)
        return 2.0f * Point(0) - Point(1);
    if (index > last)
        return 2.0f * Point(last) - Point(last - 1);
    return index == 0 ? _start : _points[static_cast<std::size_t>(index - 1)];
}

Vec4 TweenPath::Between(int segment, float t) const
{
    const Vec4 a = Point(segment - 1), b = Point(segment), c = Point(segment + 1), d = Point(segment + 2);
    return b +
           0.5f * t * ((c - a) + t * ((2.0f * a - 5.0f * b + 4.0f * c - d) + t * (3.0f * (b - c) + d - a)));
}

Vec4 TweenPath::At(float progress) const
{
    const float whole = _ways.back();
    if (whole <= 0 || progress <= 0)
        return _start;
    if (progress >= 1)
        return _points.back();
    const float way = progress * whole;
    // The first entry beyond the way, so steps of no length are passed over and the divisor below
    // stays above 0. For entries 0, 2, 4 and way 3, this gives step 1 and part 0.5.
    const auto next = std::ranges::upper_bound(_ways, way);
    const int step = static_cast<int>(next - _ways.begin()) - 1;
    const float part = (way - *(next - 1)) / (*next - *(next - 1));
    return Between(step / stepsOfSegment,
                   (static_cast<float>(step % stepsOfSegment) + part) / stepsOfSegment);
}

} // namespace engine
