#pragma once

#include <functional>

namespace game {

// For the popups over the dice board.
struct DiceAndCookPopupData {
    // Closes the dice board behind the popup.
    std::function<void()> OnDismissed;
};

} // namespace game
