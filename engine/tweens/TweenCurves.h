#pragma once

#include "engine/tweens/Tween.h"

#include <span>
#include <vector>

namespace engine {

// How values swing and wander while a tween goes from 0 to 1. All are pure, so that a tween can also run
// backwards.

// Swings from 0 to about 1, to the other side by the elasticity, and so on, ever weaker, to 0.
float PunchAt(float progress, int cycles, float elasticity);

class Shaking {
public:
    Shaking() = default;
    Shaking(const Tween::ShakeData& data, Seconds duration, std::uint32_t seed);

    // The offset as a fraction of the strength.
    Vec4 At(float progress) const;

private:
    Vec4 Swing(int index) const;
    float Chance(int index, std::uint32_t salt) const;

    int _swings = 2;
    float _randomness = 0;
    std::uint32_t _seed = 0;
    bool _hasX = true, _hasY = true;
    bool _isFading = true, _isHarmonic = false;
};

// A Catmull-Rom curve that is travelled at an even speed.
class TweenPath {
public:
    void Clear() { _points.clear(); }
    void Add(const Vec4& point) { _points.push_back(point); }
    // Sets the start of the curve and measures its length.
    void Begin(const Vec4& start);

    Vec4 At(float progress) const;

private:
    Vec4 Point(int index) const;
    Vec4 Between(int segment, float t) const;

    Vec4 _start{0};
    std::vector<Vec4> _points;
    // The length of the curve from its start to each step. All segments have the same number of steps.
    std::vector<float> _ways;
};

} // namespace engine
