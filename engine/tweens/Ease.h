#pragma once

#include <optional>
#include <string_view>

namespace engine {

// How a value gets from its start to its end: one of Penner's curves, or a function of your own.
//     Ease::OutQuad    Ease::InBack(1.15f)    Ease(&MyCurve)
class Ease {
public:
    // Maps 0..1 to 0..1, or beyond for curves that overshoot. The parameter is the curve's own (its
    // overshoot).
    using Function = float (*)(float t, float parameter);

    constexpr explicit Ease(Function curve, float parameter = 0) : _curve(curve), _parameter(parameter) {}

    // OutQuad, the default of tweens.
    constexpr Ease();

    float operator()(float t) const { return _curve(t, _parameter); }

    // In template notation: "OutQuad", "InBack(1.15)".
    static std::optional<Ease> Named(std::string_view name);

    static const Ease Linear;
    static const Ease InSine, OutSine, InOutSine;
    static const Ease InQuad, OutQuad, InOutQuad;
    static const Ease InCubic, OutCubic, InOutCubic;
    static const Ease InQuart, OutQuart, InOutQuart;
    static const Ease InQuint, OutQuint, InOutQuint;
    static const Ease InExpo, OutExpo, InOutExpo;
    static const Ease InCirc, OutCirc, InOutCirc;
    static const Ease InBounce, OutBounce, InOutBounce;
    static const Ease InElastic, OutElastic, InOutElastic;

    static constexpr float DefaultOvershoot = 1.70158f;
    static Ease InBack(float overshoot = DefaultOvershoot);
    static Ease OutBack(float overshoot = DefaultOvershoot);
    static Ease InOutBack(float overshoot = DefaultOvershoot);

private:
    static float QuadOut(float t, float) { return t * (2 - t); }

    Function _curve;
    float _parameter;
};

constexpr Ease::Ease() : Ease(&QuadOut) {}

} // namespace engine
