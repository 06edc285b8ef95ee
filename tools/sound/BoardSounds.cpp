/*
 * Makes the recipes for moves and matches on the board and adds them while the program's static
 * variables are set up.
 */
#include "sound/Recipes.h"

namespace sound {

static Recipes BoardSounds()
{
    Recipes sounds{
        {"sfx_wrong_move_return", {0.4, [] { return Joined(Knock(260), Knock(200), 0.09); }}},
        {"sfx_invalid_move",      {0.5, [] { return Knock(260); }}                          },
    };
    for (int i = 0; i < 3; ++i)
        sounds["sfx_match_item_pop_" + std::to_string(i + 1)] = {0.5, [=] { return Bubble(340 + 45 * i); }};
    // Rising sounds for the steps of a cascade.
    const int steps[] = {0, 2, 4, 7, 9, 12, 14, 16};
    // PitchOf runs here and its result is captured by value, because the lambda is called after
    // the loop variables are gone.
    for (std::size_t i = 0; i < std::size(steps); ++i)
        sounds["sfx_match_item_pop_auto_" + std::to_string(i + 1)] = {
            0.5, [pitch = PitchOf(steps[i])] { return Joined(Bell(pitch), Bubble(380), 0, 0.5); }};
    return sounds;
}

[[maybe_unused]] static const bool areAdded = AddRecipes(BoardSounds());

} // namespace sound
