#pragma once

#include "engine/container/Inject.h"

#include <string>

namespace game {

using namespace engine;

class AssetBundleManager;
class CommonModel;
class DatabaseManager;
class PlayerInventoryModel;
class PurchaseLedger;
struct GameStateModel;

// Replaces the player's progress by one from elsewhere, and adds purchases that only this device knows.
// Afterwards the scenes have to be loaded anew.
class GameStateImporter {
public:
    // What is wrong with the state, such as an episode that this version of the game lacks. Empty if nothing
    // is.
    std::string FindFault(const GameStateModel& state) const;
    // Whether the player is in an episode that only newer versions of the game have.
    bool IsFromNewerGame(const GameStateModel& state) const;
    // False, with an error in the log, if something is wrong with the state. Then the player keeps his
    // progress.
    [[nodiscard]] bool Import(const GameStateModel& state);

private:
    bool HasEpisode(const std::string& id) const;
    void ImportCity(const std::string& save);

    AssetBundleManager& _assetBundleManager = inject;
    CommonModel& _commonModel = inject;
    DatabaseManager& _databaseManager = inject;
    PlayerInventoryModel& _inventory = inject;
    PurchaseLedger& _purchaseLedger = inject;
};

} // namespace game
