/*
 * Puts a table of named recipes, each a number and a function that returns Samples, into
 * AddRecipes while the program's globals are initialized. The helpers layer clicks, frying noise
 * and coins from the shared instruments, and the table joins them with bells, whooshes and
 * whistles. Building the table computes no samples: a sound comes into being when its function is
 * called. Whatever uses Noise draws on one sequence for the whole program, so its exact samples
 * depend on what was rendered before.
 */
#include "sound/Recipes.h"

#include <algorithm>

namespace sound {

// Something dry breaks between the teeth: small clicks, fewer and fewer.
static Samples Crunch(int clicks, double pitch)
{
    Samples crunch;
    for (int i = 0; i < clicks; ++i) {
        // Each click gets its own filter, so that it starts from rest and carries nothing over
        // from the one before.
        Band band;
        const double length = 0.03 + 0.01 * std::abs(Noise());
        // Between half and one and a half times `pitch`: 3200 gives clicks from 1600 to 4800 Hz.
        const double own = pitch * (1 + 0.5 * Noise());
        // Click i starts 13 ms * i plus up to 20 ms of chance after the beginning, so neighbours
        // may overlap or swap places. What falls steadily is the volume: of 9 clicks, the last has
        // 1 - 0.6 * 8 / 9 = 0.47.
        Mix(crunch,
            Make(length, [&](double t) { return Fade(t, length, 0.001, 6) * band.Next(Noise(), own, 2); }),
            0.013 * i + 0.02 * std::abs(Noise()), 1 - 0.6 * i / clicks);
    }
    return crunch;
}

// Fat in a hot pan.
static Samples Sizzle(double length, double pitch)
{
    Band band, drops;
    double drop = 0;
    return Make(length, [&](double t) {
        // A drop falls in about 0.06 % of the samples, some 26 times a second. Its strength then
        // halves about every 4 ms, as 0.996 to the power of 173 is 0.5.
        drop = std::abs(Noise()) > 0.9994 ? 1 : drop * 0.996;
        // The square root puts the peak at a quarter of the length: 0.7 s of sizzling is loudest
        // after 0.175 s.
        const double swell = std::pow(std::sin(std::numbers::pi * std::pow(t / length, 0.5)), 2);
        return swell *
               (0.5 * band.Next(Noise(), pitch, 0.8) + 0.3 * drop * drops.Next(Noise(), 0.6 * pitch, 2));
    });
}

static Samples Coins(int count)
{
    Samples coins;
    // Coins start 35 ms apart and ring for 0.22 s, so several overlap: the last of 14 starts at
    // 0.455 s and ends at 0.675 s.
    for (int i = 0; i < count; ++i)
        Mix(coins, Coin(), 0.035 * i, 0.8);
    return coins;
}

// The moves are counted down and become money, which flies off after 0.7 s and is there after 1.1 s.
static Samples Conversion()
{
    Samples count;
    const int scale[] = {0, 2, 4, 7, 9, 12, 14, 16, 19, 21, 24};
    // The eleven notes grow from volume 0.5 to 0.9, and the last starts at 0.6 s, just before the
    // whoosh at 0.68 s.
    for (std::size_t i = 0; i < std::size(scale); ++i)
        Mix(count, Marimba(PitchOf(scale[i]), 0.2), 0.06 * static_cast<double>(i),
            0.5 + 0.04 * static_cast<double>(i));
    return Joined(Joined(count, Whoosh(0.45, 500, 2600), 0.68, 1.4), Coins(4), 1.1, 0.6);
}

// Loops without a seam.
static Samples Glitter()
{
    constexpr double length = 0.8;
    Band band;
    return Make(length, [&](double t) {
        // Zero at both ends of the length. This hides the seam, since the filtered noise at the
        // end does not fit the noise at the beginning.
        const double pulse = std::pow(std::sin(std::numbers::pi * t / length), 2);
        // 2093 Hz is the C two octaves above PitchOf(0). The fourth power makes a short flash
        // every 0.1 s, and 0.8 s holds exactly eight of them; keep the length a multiple of 0.1 s.
        const double sparkle =
            std::sin(Circle * 2093 * t) * std::pow(std::sin(std::numbers::pi * t / 0.1), 4);
        return pulse * (0.3 * sparkle + band.Next(Noise(), 1500 + 900 * pulse, 1.5));
    });
}

static Recipes HudSounds()
{
    return {
        {"sfx_goal_complete_tick_flying", {0.12, &Glitter}                                              },
        {"sfx_goal_complete_tick_hit",
         {0.4, [] { return Joined(Melody({12, 19}, 0.06, 0.6), Bubble(420), 0, 0.6); }}                 },
        {"sfx_remaining_move_conversion", {0.4, &Conversion}                                            },
        {"sfx_pot_hit_money",             {0.35, [] { return Joined(Knock(240), Coins(6), 0.02, 0.6); }}},

        {"sfx_crispy_appear",
         {0.45, [] { return Joined(Crunch(9, 3200), Bell(PitchOf(12), 0.4), 0.03, 0.5); }}              },
        {"sfx_crispy_disappear",          {0.2, [] { return Whoosh(0.3, 600, 2400); }}                  },
        {"sfx_spicy_appear",
         {0.4, [] { return Joined(Sizzle(0.7, 5200), Bell(PitchOf(7), 0.4), 0.03, 0.4); }}              },
        {"sfx_spicy_disappear",           {0.2, [] { return Whoosh(0.3, 700, 2800); }}                  },
        {"sfx_crunchy_appear",
         {0.5, [] { return Joined(Crunch(16, 1900), Marimba(PitchOf(4), 0.4), 0.03, 0.5); }}            },
        {"sfx_crunchy_disappear",         {0.2, [] { return Whoosh(0.3, 500, 2000); }}                  },
        {"sfx_moneylicious_appears",
         {0.5, [] { return Joined(Coins(14), Melody({0, 7, 12, 16}, 0.08, 0.7), 0); }}                  },
        {"sfx_moneylicious_disappears",
         {0.25, [] { return Joined(Whoosh(0.35, 500, 2200), Coins(3), 0.1, 0.3); }}                     },
        {"sfx_onfire_appear",
         {0.6,
          [] {
              // Boom and sizzle start together, and the melody lies over both. Its last note
              // starts at 0.21 s and rings for 0.8 s, about as long as the sizzle.
              return Joined(Joined(Boom(0.8), Sizzle(1.0, 3600), 0, 0.7), Melody({0, 7, 12, 19}, 0.07, 0.8),
                            0, 0.4);
          }}                                                                                            },
        {"sfx_onfire_disappear",          {0.3, [] { return Sizzle(0.5, 2600); }}                       },

        {"sfx_crispy_var1",               {0.25, [] { return Whistle({12, 19}, 0.16); }}                },
        {"sfx_crispy_var2",               {0.25, [] { return Whistle({16, 12, 19}, 0.13); }}            },
        {"sfx_spicy_var1",                {0.25, [] { return Whistle({12, 16, 12, 16, 21}, 0.09); }}    },
        {"sfx_spicy_var2",                {0.25, [] { return Whistle({19, 24, 12}, 0.14); }}            },
        {"sfx_crunchy_var1",              {0.25, [] { return Whistle({7, 12, 16}, 0.13); }}             },
        {"sfx_crunchy_var2",              {0.25, [] { return Whistle({16, 14, 12, 19}, 0.12); }}        },
        {"sfx_moneylicious",              {0.28, [] { return Whistle({12, 16, 19, 24, 19, 24}, 0.13); }}},
        {"sfx_onfire_var1",               {0.28, [] { return Whistle({7, 12, 16, 19, 24, 28}, 0.11); }} },
        {"sfx_onfire_var2",               {0.28, [] { return Whistle({24, 19, 24, 28, 24, 31}, 0.11); }}},
    };
}

// Its initialization is what registers the table. The language sets no order among the globals of
// different source files, so this table must not count on another being there already.
[[maybe_unused]] static const bool areAdded = AddRecipes(HudSounds());

} // namespace sound
