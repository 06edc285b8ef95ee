#pragma once

#include <functional>

namespace game {

// Data for the popup "out_of_energy", which sells energy for coins:
//     _popupManager.Show("out_of_energy", OutOfEnergyPopupData{
//         .RequiredEnergy = 30,
//         .OnClosed = [this, data] { _popupManager.Show("prelevel", data); }});
// Without this data the player has only asked for more energy.
struct OutOfEnergyPopupData {
    // Energy cost of the level the player wants to play.
    int RequiredEnergy = 0;
    // Brings back the popup in whose place it came, whether the player has bought energy or not.
    std::function<void()> OnClosed;
};

} // namespace game
