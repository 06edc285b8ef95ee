#pragma once

#include <functional>

namespace game {

// For the popups over the dice board.
struct DiceAndCookPopupData {
    // Called when the board is to close, too.
    std::function<void()> OnDismissed;
};

} // namespace game
