#pragma once

#include <functional>

namespace game {

// Origin of a popup, for reports.
enum class TriggerFrom {
    PlayButton,
    Ego,
    BirthdayCake,
    ElectroChef,
    HelibombStrike,
    RocketRush,
    NotEnoughMoney,
    MetaSettings,
    GameplaySettings,
    DiceAndCook,
    MoneyInfo
};

// Data of the popup before a level:
//     _popupManager.Show("prelevel", PreLevelPopupData{.TriggerFrom = TriggerFrom::NotEnoughMoney});
// Where the player asks for the next level, use PreLevelInvitation instead: it knows if there is none yet.
struct PreLevelPopupData {
    game::TriggerFrom TriggerFrom = game::TriggerFrom::PlayButton;
    // Both are called, in this order, when the player closes the popup without playing.
    std::function<void()> OnPreDismissed;
    std::function<void()> OnPopupClosed;
    // Whether the popup opens in a level that was just lost or left.
    bool IsRetry = false;
};

} // namespace game
