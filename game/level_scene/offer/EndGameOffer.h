#pragma once

#include <vector>

namespace game {

// The content and the price of an offer to go on after the last move.
struct EndGameOffer {
    static constexpr int MoveCount = 5;

    // The offer for the `step`-th time that the player runs out of moves in a try, from 1. The last offer is
    // repeated.
    static EndGameOffer ForStep(int step);

    // In coins.
    int Price = 0;
    // Item ids, in the order in which they appear.
    std::vector<int> SpecialItems;
    // Fills the meter of the enhanced mode.
    bool FillsMeter = false;
};

} // namespace game
