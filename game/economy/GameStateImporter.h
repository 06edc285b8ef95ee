#pragma once

#include "engine/Inject.h"

#include <string>

namespace game {

using namespace engine;

class AssetBundleManager;
class CommonModel;
class DatabaseManager;
class PlayerInventoryModel;
struct GameStateModel;

// Puts a progress that comes from elsewhere in the place of the player's. Afterwards the scenes have to be
// loaded anew.
class GameStateImporter {
public:
    // Why the state can't be played on, also by this version of the game. Empty where it can.
    std::string FindFault(const GameStateModel& state) const;
    // False, with a line in the log, where something is wrong with it. Then the player keeps the old one.
    [[nodiscard]] bool Import(const GameStateModel& state);

private:
    void ImportCity(const std::string& save);

    AssetBundleManager& _assetBundleManager = inject;
    CommonModel& _commonModel = inject;
    DatabaseManager& _databaseManager = inject;
    PlayerInventoryModel& _inventory = inject;
};

} // namespace game
