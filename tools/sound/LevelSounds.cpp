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
    {"sfx_level_win_logo", {0.45, &WinLogo}}
});

} // namespace sound
