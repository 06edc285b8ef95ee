#pragma once

#include <functional>

namespace game {

// What has led the player to a popup, for reports.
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

// What the popup before a level is told:
//     _popupManager.Show("prelevel", PreLevelPopupData{.TriggerFrom = TriggerFrom::NotEnoughMoney});
// From the map, PreLevelInvitation is the better way.
struct PreLevelPopupData {
    game::TriggerFrom TriggerFrom = game::TriggerFrom::PlayButton;
    // When the popup was closed, one after the other. Not when the player goes on to the level.
    std::function<void()> OnPreDismissed;
    std::function<void()> OnPopupClosed;
    // The level was just lost or left, and lies below.
    bool IsRetry = false;
};

} // namespace game
