#include "sound/Recipes.h"

namespace sound {

// With the picture: a ribbon unrolls, somebody jumps up behind it, and three stars follow.
static Samples WinLogo()
{
    Samples logo = Whoosh(0.4, 300, 2400);
    Mix(logo, Joined(Knock(220), Bubble(360), 0), 0.4, 0.9);
    for (const double star : {0.66, 0.76, 0.86})
        Mix(logo, Bell(PitchOf(star < 0.7 ? 12 : star < 0.8 ? 16 : 19), 0.7), star, 0.8);
    return logo;
}

[[maybe_unused]] static const bool areAdded = AddRecipes({
    {"sfx_level_win_logo",    {0.45, &WinLogo}                                              },

    // Come on, let's cook!
    {"sfx_level_start_var8",  {0.24, [] { return Whistle({7, 12, 16}, 0.12); }}             },
    {"sfx_level_start_var9",  {0.24, [] { return Whistle({12, 7, 12, 19}, 0.11); }}         },
    {"sfx_level_start_var13", {0.24, [] { return Whistle({12, 14, 16, 12}, 0.1); }}         },
    // It is delicious.
    {"sfx_level_win_var1",    {0.28, [] { return Whistle({12, 16, 19, 24}, 0.13); }}        },
    {"sfx_level_win_var2",    {0.28, [] { return Whistle({19, 19, 24, 28}, 0.13); }}        },
    {"sfx_level_win_var4",    {0.28, [] { return Whistle({12, 19, 16, 24, 31}, 0.12); }}    },
    {"sfx_level_win_var6",    {0.28, [] { return Whistle({24, 19, 24, 28}, 0.14); }}        },
    {"sfx_level_win_var7",    {0.28, [] { return Whistle({16, 19, 24, 19, 24, 28}, 0.11); }}},
});

} // namespace sound
