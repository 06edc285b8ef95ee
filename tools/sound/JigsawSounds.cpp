/*
 * Registers the recipes of a puzzle: dragging a piece, a right and a wrong place, the filling bar
 * and the finished picture. Click is shared material for the right place, where the melody sets in
 * 5 ms after its second knock.
 */
#include "sound/Recipes.h"

namespace sound {

namespace {

// Cardboard that goes into its gap.
Samples Click()
{
    // A knock lasts 0.07 s, so the second, lower one begins while the first still sounds; together
    // they take 0.115 s.
    return Joined(Knock(760), Knock(520), 0.045, 0.8);
}

[[maybe_unused]] const bool areAdded = AddRecipes({
    {"sfx_iconic_tastes_piece_drag",
     {0.26, [] { return Joined(Whoosh(0.14, 700, 2600), Bubble(560, 0.09), 0.03, 0.7); }}                  },
    {"sfx_iconic_tastes_locating_correct",
     {0.4, [] { return Joined(Click(), Melody({19, 24, 28}, 0.05, 0.6), 0.05, 0.6); }}                     },
    {"sfx_iconic_tastes_locating_wrong",
     {0.28, [] { return Joined(Knock(240), Marimba(PitchOf(-5), 0.3), 0.03, 0.7); }}                       },
    {"sfx_iconic_tastes_bar_filling",
     {0.24, [] { return Joined(Bubble(480, 0.1), Bubble(620, 0.1), 0.07); }}                               },
    {"sfx_iconic_tastes_puzzle_complete_shine",
     {0.46,
      [] { return Joined(Whoosh(0.7, 700, 5200), Melody({12, 16, 19, 24, 28, 31, 36}, 0.08, 1.1), 0.12); }}},
});

} // namespace

} // namespace sound
