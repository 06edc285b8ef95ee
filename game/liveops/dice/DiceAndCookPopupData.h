#pragma once

#include <functional>

namespace game {

// For the popups over the dice board.
struct DiceAndCookPopupData {
    // Closes the dice board behind the popup. The popup without dice calls it only when its button leads to
    // the next level.
    std::function<void()> OnDismissed;
};

} // namespace game
