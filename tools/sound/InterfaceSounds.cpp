/*
 * Registers short recipes for names of buttons, currencies, tokens, dice and progress bars. Almost
 * all are one or two instruments joined with a small offset, and Run supplies the wooden
 * counterpart of Melody, with Marimba in place of Bell. The table is handed to AddRecipes during
 * the initialization of the globals; the functions in it compute their samples when they are
 * called.
 */
#include "sound/Recipes.h"

namespace sound {

// Wood under soft mallets, one note after the other.
static Samples Run(const std::vector<int>& halfTones, double pause, double length = 0.3)
{
    Samples run;
    // Notes start `pause` apart but ring for `length`, so they overlap when `length` is greater.
    // The whole lasts pause * (count - 1) + length: {-3, -8} with 0.055 and 0.13 takes 0.185 s. An
    // empty list gives an empty sound.
    for (std::size_t i = 0; i < halfTones.size(); ++i)
        Mix(run, Marimba(PitchOf(halfTones[i]), length), pause * static_cast<double>(i), 0.9);
    return run;
}

// Heard hundreds of times a day: they are short and soft, and all in one key.
static Recipes InterfaceSounds()
{
    // Pairs that belong together mirror each other. Pressing is PitchOf(-8), about 330 Hz, and
    // letting go PitchOf(-1), about 494 Hz; selecting plays 4 then 11, deselecting 11 then 4.
    // Change both halves of a pair together, or the answer no longer fits the question. Where
    // sounds are joined, the first gives the start its character and the second follows within a
    // few hundredths of a second, up to 0.15 s for the completed bar.
    return {
        {"sfx_button_down",                  {0.55, [] { return Marimba(PitchOf(-8), 0.09); }}                         },
        {"sfx_button_up",                    {0.5, [] { return Marimba(PitchOf(-1), 0.12); }}                          },
        {"sfx_button_exit",                  {0.36, [] { return Run({-3, -8}, 0.055, 0.13); }}                         },
        {"sfx_button_select",                {0.38, [] { return Run({4, 11}, 0.055, 0.18); }}                          },
        {"sfx_button_deselect",              {0.36, [] { return Run({11, 4}, 0.055, 0.15); }}                          },
        {"play_button_hit",                  {0.35, [] { return Joined(Knock(300), Bell(PitchOf(7), 0.4), 0, 0.5); }}  },
        {"sfx_claim_button_appear",
         {0.3, [] { return Joined(Whoosh(0.25, 400, 1800), Run({7, 12, 16}, 0.06, 0.35), 0.08, 0.8); }}                },

        {"sfx_currency_fly_coin",            {0.2, [] { return Whoosh(0.3, 700, 2600); }}                              },
        {"sfx_currency_fly_money",           {0.2, [] { return Whoosh(0.35, 400, 1500); }}                             },
        {"sfx_currency_fly_energy",          {0.2, [] { return Whoosh(0.28, 900, 3400); }}                             },
        {"sfx_currency_fly_xp",              {0.2, [] { return Whoosh(0.32, 600, 2200); }}                             },
        {"sfx_currency_widget_hit_coin",     {0.32, [] { return Melody({19, 24}, 0.05, 0.3); }}                        },
        {"sfx_currency_widget_hit_money",
         {0.32, [] { return Joined(Marimba(PitchOf(0), 0.25), Bell(PitchOf(12), 0.3), 0.04, 0.5); }}                   },
        {"sfx_currency_widget_hit_energy",
         {0.32, [] { return Joined(Bubble(420), Bell(PitchOf(14), 0.3), 0.03, 0.5); }}                                 },
        {"sfx_currency_widget_hit_xp",       {0.32, [] { return Melody({12, 16}, 0.05, 0.35); }}                       },
        {"sfx_token_fly",                    {0.2, [] { return Whoosh(0.3, 500, 2000); }}                              },
        {"sfx_token_hit",                    {0.32, [] { return Joined(Knock(340), Marimba(PitchOf(9), 0.25), 0.01); }}},
        // Dice are wood, tomatoes are wet.
        {"dice_and_cook_dice_hover",
         {0.28, [] { return Joined(Knock(420), Run({7, 11}, 0.05), 0.03, 0.7); }}                                      },
        {"dice_and_cook_dice_fly",           {0.2, [] { return Joined(Knock(380), Whoosh(0.4, 600, 2400), 0.02); }}    },
        {"dice_and_cook_tomato_hover",
         {0.28, [] { return Joined(Bubble(330), Run({4, 7}, 0.05), 0.03, 0.7); }}                                      },
        {"dice_and_cook_tomato_fly",         {0.2, [] { return Joined(Bubble(260), Whoosh(0.4, 450, 1700), 0.02); }}   },

        {"sfx_item_progress_bar_fill",       {0.22, [] { return Run({0, 2, 4, 5, 7, 9}, 0.07, 0.2); }}                 },
        {"sfx_item_progress_bar_completion",
         {0.32, [] { return Joined(Run({0, 4, 7}, 0.05), Bell(PitchOf(12), 0.6), 0.15); }}                             },
    };
}

// The value is not read in this file; it exists so that AddRecipes runs before the program needs
// the table, without a call from elsewhere.
[[maybe_unused]] static const bool areAdded = AddRecipes(InterfaceSounds());

} // namespace sound
