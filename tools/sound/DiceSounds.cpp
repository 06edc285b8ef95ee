/*
 * Adds the recipes of the dice_and_cook sounds while the program's static variables are set up.
 * Each pairs a number with a function that makes the samples, often by laying simple sounds over
 * each other with an offset in seconds and a volume. Roll and Plop are the parts that several
 * recipes share.
 */
#include "sound/Recipes.h"

namespace sound {

namespace {

// Wooden dice on a laid table: three knocks, each sooner and softer than the last.
Samples Roll()
{
    Samples roll = Whoosh(0.38, 500, 1900);
    // The first knock comes as the 0.38 s of air end. The gaps after it are 0.24 s and 0.24 / 1.5
    // = 0.16 s, so the knocks fall at 0.38, 0.62 and 0.78 s.
    double time = 0.38;
    for (int i = 0; i < 3; ++i) {
        // Mix changes `roll` in place. The pitch of the knocks rises, 430, 465 and 500, while
        // their volume falls, 1, 0.75 and 0.5.
        Mix(roll, Knock(430 + 35 * i), time, 1 - 0.25 * i);
        time += 0.24 / (1 + 0.5 * i);
    }
    return roll;
}

// Something soft falls on something soft.
Samples Plop(double pitch)
{
    // Plop(300) is a bubble at 300 with a knock at 210 that follows 15 ms later, at a volume of
    // 0.6.
    return Joined(Bubble(pitch, 0.1), Knock(pitch * 0.7), 0.015, 0.6);
}

// The hat weighs nothing, dice are wood, tomatoes are wet.
[[maybe_unused]] const bool areAdded = AddRecipes({
    {"dice_and_cook_loading",
     {0.36, [] { return Joined(Whoosh(0.4, 300, 1800), Melody({7, 12, 16, 19}, 0.08, 0.7), 0.2, 0.8); }}        },
    {"dice_and_cook_starter",
     {0.42, [] { return Joined(Roll(), Melody({12, 16, 19, 24}, 0.08, 0.8), 0.55, 0.8); }}                      },
    {"dice_and_cook_dice_roll",            {0.38, &Roll}                                                        },
    {"dice_and_cook_blue_hat_move",        {0.22, [] { return Bubble(520, 0.09); }}                             },
    {"dice_and_cook_blue_hat_strong_jump",
     {0.3, [] { return Joined(Bubble(420), Whoosh(0.5, 500, 2600), 0.04); }}                                    },
    {"dice_and_cook_blue_hat_missed",
     {0.3, [] { return Joined(Marimba(PitchOf(2), 0.25), Marimba(PitchOf(-3), 0.4), 0.12); }}                   },
    {"dice_and_cook_land_on_dice",
     {0.34, [] { return Joined(Knock(400), Melody({12, 19}, 0.06, 0.4), 0.02, 0.7); }}                          },
    {"dice_and_cook_land_on_tomato",
     {0.34, [] { return Joined(Plop(300), Melody({9, 16}, 0.06, 0.4), 0.03, 0.7); }}                            },
    {"dice_and_cook_tomato_hit_burger",    {0.34, [] { return Joined(Plop(240), Plop(330), 0.05, 0.7); }}       },
    {"dice_and_cook_dice_hit_play_button",
     {0.34, [] { return Joined(Knock(460), Bell(PitchOf(14), 0.35), 0.02, 0.5); }}                              },
    {"dice_and_cook_burger_upgrade",
     {0.42, [] { return Joined(Plop(170), Melody({7, 12, 16, 19, 24}, 0.06, 0.9), 0.06, 0.8); }}                },
    // Gurgling.
    {"dice_and_cook_burger_drink",
     {0.32, [] { return Joined(Joined(Bubble(260), Bubble(330), 0.07), Bubble(410), 0.14); }}                   },
    // Rustling.
    {"dice_and_cook_burger_fries",
     {0.3, [] { return Joined(Whoosh(0.12, 2400, 5200), Whoosh(0.14, 1900, 4600), 0.09, 0.8); }}                },
    {"dice_and_cook_burger_sauces",        {0.3, [] { return Joined(Whoosh(0.22, 300, 900), Plop(210), 0.16); }}},
    {"dice_and_cook_completed",
     {0.46, [] { return Joined(Plop(150), Melody({0, 7, 12, 16, 19, 24, 19, 24, 28}, 0.1, 1.1), 0.1); }}        },
});

} // namespace

} // namespace sound
