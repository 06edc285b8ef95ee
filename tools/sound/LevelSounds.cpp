#include "sound/Recipes.h"

namespace sound {

// With the picture: confetti flies, a ribbon unrolls, somebody jumps up behind it, and three stars follow.
static Samples WinLogo()
{
    Samples logo = Joined(Knock(300), Knock(340), 0.12);
    Mix(logo, Whoosh(0.4, 300, 2400), 0.5);
    Mix(logo, Joined(Knock(220), Bubble(360), 0), 0.84, 0.9);
    const int stars[] = {12, 16, 19};
    for (std::size_t i = 0; i < std::size(stars); ++i)
        Mix(logo, Bell(PitchOf(stars[i]), 0.7), 1 + 0.08 * static_cast<double>(i), 0.8);
    return logo;
}

// A lid flies off, and fire shoots up.
static Samples Grill()
{
    Samples grill = Joined(Knock(190), Whoosh(0.5, 300, 2600), 0.05);
    for (int i = 0; i < 5; ++i)
        Mix(grill, Bubble(260 + 40 * i, 0.1), 0.45 + 0.07 * i, 0.6);
    Mix(grill, Melody({7, 12, 16, 19}, 0.07, 0.7), 0.8, 0.8);
    return grill;
}

// A rocket rises, bursts and crackles.
static Recipe Firework(double height, double size)
{
    return {0.3, [=] {
                Samples firework = Joined(Whoosh(0.2, height, 3 * height), Boom(size), 0.15, 0.8);
                for (int i = 0; i < 8; ++i)
                    Mix(firework, Knock(900 + 130 * (i % 3)), 0.3 + 0.05 * i, 0.15);
                return firework;
            }};
}

[[maybe_unused]] static const bool areAdded = AddRecipes({
    {"sfx_level_win_logo", {0.45, &WinLogo}},

    {"sfx_win_streak", {0.45, &Grill}},

    // For the introduction of an obstacle.
    {"sfx_new_item_unlock_shine", {0.3, [] { return Melody({12, 19, 24, 28, 31}, 0.05, 0.6); }}},
    {"sfx_new_item_reveal",
     {0.4, [] { return Joined(Whoosh(0.8, 300, 2400), Melody({12, 16, 19, 24}, 0.06, 0.8), 0.75); }}},
    {"sfx_new_item_fireworks_big", Firework(500, 0.9)},
    {"sfx_new_item_fireworks_01", Firework(600, 0.5)},
    {"sfx_new_item_fireworks_02", Firework(750, 0.45)},
    {"sfx_new_item_fireworks_03", Firework(900, 0.4)},
    {"sfx_new_item_fireworks_04", Firework(680, 0.55)},
    {"sfx_new_item_fireworks_05", Firework(820, 0.35)},

    // The cook whistles at the start of a level.
    {"sfx_level_start_var8", {0.24, [] { return Whistle({7, 12, 16}, 0.12); }}},
    {"sfx_level_start_var9", {0.24, [] { return Whistle({12, 7, 12, 19}, 0.11); }}},
    {"sfx_level_start_var13", {0.24, [] { return Whistle({12, 14, 16, 12}, 0.1); }}},
    // The cook whistles after a won level.
    {"sfx_level_win_var1", {0.28, [] { return Whistle({12, 16, 19, 24}, 0.13); }}},
    {"sfx_level_win_var2", {0.28, [] { return Whistle({19, 19, 24, 28}, 0.13); }}},
    {"sfx_level_win_var4", {0.28, [] { return Whistle({12, 19, 16, 24, 31}, 0.12); }}},
    {"sfx_level_win_var6", {0.28, [] { return Whistle({24, 19, 24, 28}, 0.14); }}},
    {"sfx_level_win_var7", {0.28, [] { return Whistle({16, 19, 24, 19, 24, 28}, 0.11); }}},
    // The cook whistles after five wins in a row.
    {"sfx_win_streak_streak5_var2", {0.28, [] { return Whistle({12, 16, 19, 24, 28}, 0.11); }}},
    {"sfx_win_streak_streak5_var3", {0.28, [] { return Whistle({24, 19, 24, 19, 31}, 0.11); }}},
    {"sfx_win_streak_streak5_var4", {0.28, [] { return Whistle({12, 12, 19, 19, 24}, 0.12); }}},
    {"sfx_win_streak_streak5_var5", {0.28, [] { return Whistle({16, 24, 19, 28, 24}, 0.11); }}},
    {"sfx_win_streak_streak5_var6", {0.28, [] { return Whistle({19, 24, 28, 31}, 0.13); }}},
});

} // namespace sound
