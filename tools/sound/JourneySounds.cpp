#include "sound/Recipes.h"

#include <array>
#include <vector>

namespace sound {

namespace {

// Something pours into the hat, ever higher.
Samples Filling()
{
    Samples filling = Whoosh(1.6, 300, 2400);
    for (int i = 0; i < 16; ++i)
        Mix(filling, Bubble(260 + 34 * i), 0.09 * i, 0.35);
    return filling;
}

// Three rockets: each rises, bursts and glitters, higher than the one before but in the key of the map's
// music.
Samples Fireworks()
{
    const std::array<std::vector<int>, 3> chords{
        {{19, 24, 28, 31}, {21, 24, 28, 33}, {23, 26, 31, 35}}
    };
    Samples sky;
    for (int i = 0; i < 3; ++i) {
        const double start = 0.34 * i;
        Mix(sky, Whoosh(0.3, 700 + 200 * i, 3200), start, 0.4);
        Mix(sky, Boom(0.5), start + 0.28, 0.6);
        Mix(sky, Melody(chords[i], 0.05, 0.5), start + 0.32, 0.35);
    }
    return sky;
}

Recipes JourneySounds()
{
    return {
        {"sfx_cj_rank_filling",          {0.3, &Filling}  },
        {"sfx_cj_rank_fill_complete",
         {0.45,
          [] {
              return Joined(Joined(Knock(190), Boom(0.25), 0, 0.4), Melody({12, 16, 19, 24}, 0.06, 0.8),
                            0.03);
          }}                                              },
        {"sfx_cj_fireworks_celebration", {0.4, &Fireworks}},
    };
}

[[maybe_unused]] const bool areAdded = AddRecipes(JourneySounds());

} // namespace

} // namespace sound
