#pragma once

#include <vector>

namespace game {

// What the player gets when he goes on after his last move, and what it costs.
struct EndGameOffer {
    static constexpr int MoveCount = 5;

    // From 1 on. The ladder's last step is offered again and again.
    static EndGameOffer ForStep(int step);

    int Step = 1;
    // In coins.
    int Price = 0;
    // By item id, in the order in which they come.
    std::vector<int> SpecialItems;
    // Of the enhanced mode.
    bool FillsMeter = false;
};

} // namespace game
