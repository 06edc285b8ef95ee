/*
 * Registers four recipes for events, each an effect followed by a short melody that overlaps its
 * end. Discharge and TakeOff are loops that mix many brief noises into one sound, changing pitch,
 * volume or spacing from step to step.
 */
#include "sound/Recipes.h"

namespace sound {

namespace {

// A coil that discharges: sharp cracks, each lower and softer.
Samples Discharge()
{
    Samples discharge;
    // The pitch falls from 3800 to 1720 Hz and the volume from 1 to 0.44. Cracks last 50 ms and
    // start 55 ms apart, so 5 ms of silence keeps them separate.
    for (int i = 0; i < 9; ++i) {
        Band crack;
        const double pitch = 3800 - 260 * i;
        Mix(discharge,
            Make(0.05,
                 [=](double time) mutable {
                     return crack.Next(Noise(), pitch, 2) * Fade(time, 0.05, 0.002, 4);
                 }),
            0.055 * i, 1 - 0.07 * i);
    }
    return discharge;
}

// Blades that come up to speed.
Samples TakeOff()
{
    Samples blades;
    double start = 0;
    for (int i = 0; i < 14; ++i) {
        Mix(blades, Whoosh(0.09, 260 + 25 * i, 900 + 60 * i), start, 0.4 + 0.04 * i);
        // The pauses shrink from 0.11 to 0.05 s, and the last blade starts at 1.04 s. A blade
        // lasts 0.09 s, so from the sixth on they run into each other.
        start += 0.11 - 0.005 * i;
    }
    return blades;
}

// When the tile of an event stands before the player.
[[maybe_unused]] const bool areAdded = AddRecipes({
    {"sfx_liveops_birthday_cake",
     {0.42, [] { return Joined(Bubble(420), Melody({7, 12, 16, 12, 19, 24}, 0.1, 0.9), 0.08); }}},
    {"sfx_liveops_electro_chef",
     {0.4, [] { return Joined(Discharge(), Melody({9, 16, 21, 28}, 0.07, 0.8), 0.35, 0.8); }}   },
    {"sfx_liveops_rocket_collect",
     {0.45,
      [] {
          return Joined(Joined(Boom(0.5), Whoosh(0.9, 250, 3600), 0.1), Melody({12, 19, 24}, 0.08, 0.8), 0.7,
                        0.6);
      }}                                                                                        },
    {"sfx_liveops_helibomb_collect",
     {0.42, [] { return Joined(TakeOff(), Melody({4, 11, 16, 23}, 0.08, 0.8), 0.75, 0.7); }}    },
});

} // namespace

} // namespace sound
