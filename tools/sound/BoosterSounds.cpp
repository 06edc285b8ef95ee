#include "sound/Recipes.h"

#include <algorithm>
#include <cstdlib>

namespace sound {

namespace {

// Steel that rings after a stroke. Its overtones don't fit together.
Samples Ring(double pitch, double length)
{
    return Joined(Joined(Bell(pitch, length), Bell(pitch * 1.51, length * 0.7), 0, 0.6),
                  Bell(pitch * 2.32, length * 0.5), 0, 0.4);
}

// The mallet swings up, comes down and hits after 0.42 s.
Samples HammerHit()
{
    Samples hit = Joined(Whoosh(0.24, 300, 1300), Whoosh(0.14, 700, 2600), 0.28);
    hit = Joined(hit, Boom(0.5), 0.42, 1.3);
    return Joined(Joined(hit, Knock(120), 0.42, 1.2), Ring(PitchOf(4), 0.3), 0.42, 0.35);
}

// The cleaver comes down, gleams and comes apart.
Samples CutterUse()
{
    Samples use = Joined(Whoosh(0.2, 900, 3200), Ring(PitchOf(16), 0.7), 0.18, 0.8);
    use = Joined(use, Melody({24, 31}, 0.07, 0.4), 0.3, 0.5);
    return Joined(use, Whoosh(0.5, 700, 4400), 0.6, 1.2);
}

// Fat that spits in a pan, so many times a second.
Samples Sizzle(double length, double spits)
{
    Band air, crackle;
    return Make(length, [=](double time) mutable {
        const double spit =
            std::pow(std::abs(std::sin(Circle * spits * time) * std::sin(Circle * 7.3 * time)), 6);
        return std::min({1.0, time / 0.05, (length - time) / 0.1}) *
               (0.5 * air.Next(Noise(), 5200, 0.7) + 1.6 * spit * crackle.Next(Noise(), 2600, 1.2));
    });
}

// The bomb hops, hangs in the air and bursts after 0.8 s.
Samples ChilibombPan()
{
    Samples pan = Joined(Sizzle(1.2, 13), Knock(170), 0.02, 0.8);
    pan = Joined(pan, Whistle({7, 19}, 0.2), 0.34, 0.5);
    pan = Joined(pan, Boom(0.45), 0.8, 1.4);
    return Joined(pan, Whoosh(0.4, 900, 4200), 0.84, 0.9);
}

// Soup that runs round and round, ever faster.
Samples LadleMixing()
{
    constexpr double length = 1.9;
    Band soup;
    Samples mixing = Make(length, [=](double time) mutable {
        const double turn = Circle * (1.6 * time + 0.9 * time * time);
        const double volume = std::min({1.0, time / 0.3, (length - time) / 0.35});
        return volume * (0.6 + 0.4 * std::sin(turn)) * soup.Next(Noise(), 420 + 260 * std::sin(turn), 1.6);
    });
    for (int i = 0; i < 9; ++i)
        Mix(mixing, Bubble(170 + 28 * (i * 5 % 9), 0.16), 0.25 + 0.17 * i, 0.35);
    return mixing;
}

[[maybe_unused]] const bool areAdded = AddRecipes({
    {"sfx_hammer_hit",     {0.75, &HammerHit}                                                             },
    {"sfx_cutter_use",     {0.6, &CutterUse}                                                              },
    {"sfx_chilibomb_pan",  {0.65, &ChilibombPan}                                                          },
    {"sfx_ladle_entrance",
     {0.45, [] { return Joined(Whoosh(0.3, 300, 1400), Marimba(PitchOf(-5), 0.3), 0.2); }}                },
    {"sfx_ladle_mixing",   {0.5, &LadleMixing}                                                            },
    {"sfx_ladle_exit",     {0.4, [] { return Joined(Bubble(240, 0.2), Whoosh(0.35, 400, 2200), 0.05); }}  },
    {"sfx_ladle_shuffle",
     {0.5, [] { return Joined(Whoosh(0.7, 400, 2600), Melody({0, 4, 7, 12, 16}, 0.11, 0.4), 0.05, 0.8); }}},
});

} // namespace

} // namespace sound
