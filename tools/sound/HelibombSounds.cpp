/*
 * Adds the recipes of the helibomb sounds while the program's static variables are set up. Rotor
 * is shared by the three flying ones.
 */
#include "sound/Recipes.h"

namespace sound {

// Blades that chop the air. It runs round without a seam.
static Samples Rotor(double chopsPerSecond, double pitch)
{
    // Half a second has to hold whole chops, so `chopsPerSecond` must be even: 24, 28 and 18 give
    // 12, 14 and 9.
    Band air;
    return Make(0.5, [=](double time) mutable {
        // Three octaves above the beat of the blades, which is too low to be heard.
        const double motor = std::sin(Circle * 8 * chopsPerSecond * time);
        // Runs from 0 to 1 and is squared below, which shortens the loud part of each chop.
        const double chop = 0.5 + 0.5 * std::sin(Circle * chopsPerSecond * time);
        return air.Next(Noise(), pitch, 0.5) * chop * chop + 0.04 * motor;
    });
}

static Samples Merge()
{
    Samples merge = Whoosh(0.6, 250, 3000);
    // The bubbles climb from 280 to 560, and the last one starts at 0.36 s, within the 0.6 s of
    // air.
    for (int i = 0; i < 5; ++i)
        Mix(merge, Bubble(280 + 70 * i), 0.09 * i, 0.5);
    return merge;
}

[[maybe_unused]] static const bool areAdded = AddRecipes({
    {"sfx_helibomb_creation",       {0.45, [] { return Joined(Bubble(300), Whoosh(0.35, 300, 1500), 0.04); }}},
    {"sfx_helibomb_pop",            {0.5, [] { return Joined(Knock(240), Whoosh(0.3, 400, 2200), 0); }}      },
    {"sfx_helibomb_flying",         {0.22, [] { return Rotor(24, 900); }}                                    },
    {"sfx_rocket_helibomb_flying",  {0.25, [] { return Rotor(28, 1400); }}                                   },
    {"sfx_tnt_helibomb_flying",     {0.25, [] { return Rotor(18, 600); }}                                    },
    {"sfx_helibomb_target_hit",     {0.45, [] { return Boom(0.45); }}                                        },
    {"sfx_helibomb_helibomb_merge", {0.5, &Merge}                                                            },
});

} // namespace sound
