/*
 * Defines the curves by which values go from start to end, and finds them by name. An Ease is a
 * function pointer with one parameter, which only the Back curves read. The templates build the
 * out and in-out variants from an in-curve at compile time, so calling an Ease costs one call
 * through the pointer and no lookup. Named is the way from text to the same curves.
 */
#include "engine/tweens/Ease.h"

#include <array>
#include <charconv>
#include <cmath>
#include <numbers>

namespace engine {

namespace {

using Function = Ease::Function;

constexpr float pi = std::numbers::pi_v<float>;

// Each family is given by its in-curve; the others are that one backwards and put together.
template <Function in> float Out(float t, float parameter)
{
    // For Power<2> at 0.25 this is 1 - 0.75 * 0.75 = 0.4375.
    return 1 - in(1 - t, parameter);
}
template <Function in> float InOut(float t, float parameter)
{
    // Each half runs through the whole in-curve at half its height, and they meet at 0.5 because
    // the in-curves end at 1. Power<2> at 0.75 gives 1 - 0.25 / 2 = 0.875.
    return t < 0.5f ? in(2 * t, parameter) / 2 : 1 - in(2 - 2 * t, parameter) / 2;
}

float Line(float t, float)
{
    return t;
}
float Sine(float t, float)
{
    return 1 - std::cos(t * pi / 2);
}
template <int power> float Power(float t, float)
{
    float result = t;
    for (int i = 1; i < power; ++i)
        result *= t;
    return result;
}
float Expo(float t, float)
{
    // The ends are set apart because the formula gives about 0.001 at 0, and the value would start
    // with a small jump.
    return t <= 0 ? 0 : t >= 1 ? 1 : std::exp2(10 * (t - 1));
}
float Circ(float t, float)
{
    // The max keeps the root from a negative number when t lies outside 0..1.
    return 1 - std::sqrt(std::max(0.0f, 1 - t * t));
}
float Back(float t, float overshoot)
{
    // Ends at 1 for any overshoot. With the default it stays below 0 until t is about 0.63.
    return t * t * ((overshoot + 1) * t - overshoot);
}
// Overshoots more in each half, so that the curve looks as strong as In or Out.
float BackInOut(float t, float overshoot)
{
    return InOut<&Back>(t, overshoot * 1.525f);
}
float Bounce(float t, float)
{
    // The arcs below describe the out-curve, so time and result are both turned around.
    const float left = 1 - t;
    constexpr float strength = 7.5625f;
    // Each row has the end of an arc, its middle and its height there. For t = 0.5 the second row
    // applies and the result is about 0.234. The last end is 2, not 1, so that t = 0 still finds a
    // row.
    for (const auto [end, middle, height] : {
             std::array{1 / 2.75f,    0.0f,           0.0f     },
             std::array{2 / 2.75f,    1.5f / 2.75f,   0.75f    },
             std::array{2.5f / 2.75f, 2.25f / 2.75f,  0.9375f  },
             std::array{2.0f,         2.625f / 2.75f, 0.984375f}
    })
        if (left < end)
            return 1 - (strength * (left - middle) * (left - middle) + height);
    return 0;
}
float Elastic(float t, float)
{
    // At 0 the formula would give about -0.0005 instead of 0.
    if (t <= 0 || t >= 1)
        return t <= 0 ? 0 : 1;
    constexpr float period = 0.3f;
    // The shift by a quarter period puts a crest at t = 1, so the growing swings end at exactly 1.
    return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - period / 4) * 2 * pi / period);
}

} // namespace

// FAMILY(Quad, Power<2>) defines InQuad, OutQuad and InOutQuad.
#define FAMILY(Name, curve)                                                                                  \
    const Ease Ease::In##Name(&curve), Ease::Out##Name(&Out<&curve>), Ease::InOut##Name(&InOut<&curve>)

// The constructor is constexpr and gets constants, so these are ready before dynamic initializers
// in other files run.
const Ease Ease::Linear(&Line);
FAMILY(Sine, Sine);
FAMILY(Quad, Power<2>);
FAMILY(Cubic, Power<3>);
FAMILY(Quart, Power<4>);
FAMILY(Quint, Power<5>);
FAMILY(Expo, Expo);
FAMILY(Circ, Circ);
FAMILY(Bounce, Bounce);
FAMILY(Elastic, Elastic);

#undef FAMILY

Ease Ease::InBack(float overshoot)
{
    return Ease(&Back, overshoot);
}

Ease Ease::OutBack(float overshoot)
{
    return Ease(&Out<&Back>, overshoot);
}

Ease Ease::InOutBack(float overshoot)
{
    return Ease(&BackInOut, overshoot);
}

std::optional<Ease> Ease::Named(std::string_view name)
{
    float overshoot = DefaultOvershoot;
    if (const std::size_t open = name.find('('); open != std::string_view::npos && name.ends_with(')')) {
        const char* end = name.data() + name.size() - 1;
        // The number has to reach up to the closing bracket, so "InBack(1.5x)" is refused.
        // "InBack()" passes and keeps the default.
        if (std::from_chars(name.data() + open + 1, end, overshoot).ptr != end)
            return std::nullopt;
        name = name.substr(0, open);
    }
    // Built anew in each call, because the Back rows carry the overshoot just read. The other rows
    // ignore it.
    const struct {
        std::string_view name;
        Ease ease;
    } eases[] = {
        {"Linear",       Linear              },
        {"InSine",       InSine              },
        {"OutSine",      OutSine             },
        {"InOutSine",    InOutSine           },
        {"InQuad",       InQuad              },
        {"OutQuad",      OutQuad             },
        {"InOutQuad",    InOutQuad           },
        {"InCubic",      InCubic             },
        {"OutCubic",     OutCubic            },
        {"InOutCubic",   InOutCubic          },
        {"InQuart",      InQuart             },
        {"OutQuart",     OutQuart            },
        {"InOutQuart",   InOutQuart          },
        {"InQuint",      InQuint             },
        {"OutQuint",     OutQuint            },
        {"InOutQuint",   InOutQuint          },
        {"InExpo",       InExpo              },
        {"OutExpo",      OutExpo             },
        {"InOutExpo",    InOutExpo           },
        {"InCirc",       InCirc              },
        {"OutCirc",      OutCirc             },
        {"InOutCirc",    InOutCirc           },
        {"InBounce",     InBounce            },
        {"OutBounce",    OutBounce           },
        {"InOutBounce",  InOutBounce         },
        {"InElastic",    InElastic           },
        {"OutElastic",   OutElastic          },
        {"InOutElastic", InOutElastic        },
        {"InBack",       InBack(overshoot)   },
        {"OutBack",      OutBack(overshoot)  },
        {"InOutBack",    InOutBack(overshoot)},
    };
    for (const auto& known : eases)
        if (known.name == name)
            return known.ease;
    return std::nullopt;
}

} // namespace engine
