/*
 * Adds the recipes of rockets, bombs and their fuses while the program's static variables are set
 * up. Blast is shared by the pops of TNT and chilibomb, Hiss by the idle and fuse sounds.
 */
#include "sound/Recipes.h"

namespace sound {

namespace {

// A boom with air rushing into it before, and a tail that rolls away.
Samples Blast(double length, double pitch)
{
    Samples blast = Joined(Whoosh(0.12, 300, 1600), Boom(length), 0.08);
    // The tail starts together with the boom, an octave above `pitch`, and lasts 0.6 of its
    // length: Blast(0.8, 85) has one at 170 for 0.48 s.
    return Joined(blast, Marimba(2 * pitch, length * 0.6), 0.08, 0.4);
}

// A fuse that burns. It runs round without a seam.
Samples Hiss(double pitch)
{
    Band air;
    return Make(0.5, [=](double time) mutable {
        // Half a second holds 3 and 5 full turns of the two sines, so the flicker ends where it
        // began. Another length or rate must keep the turns whole, or the flicker breaks at the
        // seam.
        const double flicker = std::sin(Circle * 6 * time) * std::sin(Circle * 10 * time);
        // The volume stays between 0.4 and 1, so the flicker never silences the hiss.
        return air.Next(Noise(), pitch, 0.5) * (0.7 + 0.3 * flicker);
    });
}

[[maybe_unused]] const bool areAdded = AddRecipes({
    {"sfx_rocket_creation",
     {0.45, [] { return Joined(Whoosh(0.25, 600, 2600), Bell(PitchOf(14), 0.4), 0.12, 0.6); }}                      },
    {"sfx_half_rocket_pop",         {0.4, [] { return Joined(Boom(0.25), Whoosh(0.55, 500, 3600), 0.02); }}         },
    {"sfx_rocket_rocket_pop",       {0.45, [] { return Joined(Whoosh(0.3, 300, 4200), Boom(0.6), 0.2); }}           },
    {"sfx_tnt_rocket_pop",          {0.7, [] { return Joined(Whoosh(0.35, 250, 3000), Blast(0.8, 70), 0.2); }}      },
    {"sfx_tnt_creation",            {0.45, [] { return Joined(Knock(150), Bell(PitchOf(7), 0.4), 0.06, 0.6); }}     },
    {"sfx_tnt_pop",                 {0.65, [] { return Blast(0.8, 85); }}                                           },
    {"sfx_tnt_voiceover_var1",      {0.28, [] { return Whistle({24, 12}, 0.2); }}                                   },
    {"sfx_single_axis_rocket_idle", {0.15, [] { return Hiss(1800); }}                                               },
    {"sfx_small_tnt_idle",          {0.15, [] { return Hiss(3200); }}                                               },
    {"sfx_chilibomb_pop",           {0.6, [] { return Joined(Blast(0.6, 110), Whoosh(0.5, 1800, 4800), 0.1, 0.6); }}},
    {"sfx_chilibomb_fuse_loop",     {0.2, [] { return Hiss(2500); }}                                                },
    {"sfx_tnt_tnt_pop",
     {0.85,
      [] { return Joined(Whoosh(0.35, 250, 3000), Joined(Blast(1.2, 60), Boom(0.9), 0.14, 0.8), 0.2); }}            },
});

} // namespace

} // namespace sound
