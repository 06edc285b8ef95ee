/*
 * Registers recipes made of electric hum, cracks, bursts and quickening bells, along with a few
 * whistles. Hum and Crack filter noise directly through a Band, while Splinters and Spin combine
 * finished instruments. The lambdas given to Make own a copy of the filter and are `mutable`,
 * since each sample changes its state; each call of a helper thus starts with a filter at rest.
 */
#include "sound/Recipes.h"

namespace sound {

// A hum with sparks in it. It runs round without a seam.
static Samples Hum()
{
    Band sparks;
    // The length is part of the loop: 0.5 s holds whole periods of all the sines below, 60 of the
    // 120 Hz tone, 7 of the 14 Hz and 11 of the 22 Hz one.
    return Make(0.5, [=](double time) mutable {
        double hum = 0;
        for (int i = 1; i < 9; ++i)
            hum += std::sin(Circle * 120 * i * time) / i;
        // Zero at both ends of the loop, so the noise, which does not repeat, is silent at the
        // seam.
        const double crackle = std::sin(Circle * 14 * time) * std::sin(Circle * 22 * time);
        return 0.1 * hum + sparks.Next(Noise(), 3800, 0.4) * crackle * crackle;
    });
}

static Samples Crack(double length)
{
    Band sparks;
    return Make(length, [=](double time) mutable {
        // The band slides down from 4200 to 1200 Hz; a crack of 0.4 s passes 2700 Hz at its
        // middle.
        return sparks.Next(Noise(), 4200 - 3000 * time / length, 0.5) * Fade(time, length, 0.003, 3);
    });
}

static Samples Splinters(double boom)
{
    // The notes jump up and down instead of climbing, like pieces flying about. The bells end
    // after 0.925 s: a boom of 0.7 s is over before them, one of 1.5 s outlasts them.
    return Joined(Boom(boom), Melody({24, 31, 19, 28, 36, 26}, 0.045, 0.7), 0, 0.7);
}

static Samples Spin()
{
    Samples spin = Whoosh(1.2, 200, 5200);
    // Round and round, ever faster.
    double start = 0, pause = 0.16;
    // The eleven pauses between the notes shrink from 0.16 to 0.06 s and add up to 1.21 s, so the
    // last bell starts just as the whoosh of 1.2 s ends. With more than seventeen notes the pause
    // would no longer stay above zero.
    for (const int note : {0, 2, 4, 7, 9, 12, 14, 16, 19, 21, 24, 26}) {
        Mix(spin, Bell(PitchOf(note), 0.3), start, 0.35);
        start += pause;
        pause -= 0.01;
    }
    return spin;
}

[[maybe_unused]] static const bool areAdded = AddRecipes({
    {"sfx_discoball_creation",                  {0.45, [] { return Melody({12, 16, 19, 24}, 0.06, 0.6); }}                 },
    {"sfx_discoball_pop",                       {0.45, [] { return Joined(Bell(PitchOf(12)), Whoosh(0.4, 600, 4000), 0); }}},
    {"sfx_discoball_zap",                       {0.3, &Hum}                                                                },
    {"sfx_discoball_explosion",                 {0.7, [] { return Splinters(0.7); }}                                       },
    {"sfx_discoball_discoball_spinning",        {0.55, &Spin}                                                              },
    {"sfx_discoball_discoball_pop",             {0.85, [] { return Splinters(1.5); }}                                      },
    {"sfx_discoball_discoball_voice_over_var1", {0.28, [] { return Whistle({12, 16, 19, 24}, 0.12); }}                     },
    {"sfx_discoball_discoball_voice_over_var2", {0.28, [] { return Whistle({19, 16, 19, 24}, 0.12); }}                     },
    {"sfx_discoball_discoball_voice_over_var4", {0.28, [] { return Whistle({12, 12, 19, 19, 24}, 0.12); }}                 },
    {"sfx_discoball_discoball_voice_over_var5", {0.28, [] { return Whistle({16, 19, 21, 24}, 0.12); }}                     },
    {"sfx_enhanced_zap",                        {0.55, [] { return Joined(Crack(0.4), Whoosh(0.35, 800, 5000), 0); }}      },
    {"sfx_electrify_var2",                      {0.28, [] { return Whistle({7, 12, 16}, 0.12); }}                          },
});

} // namespace sound
