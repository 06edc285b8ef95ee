#pragma once

#include "online/ServerCommand.h"

namespace game {

class CommonModel;
class DatabaseManager;
class InventoryVersion;
class PlayerInventoryModel;
struct GameStateModel;

// Sends the player's whole progress, with the city that he builds. True when the server has it.
class SaveCommand : public ServerCommand {
public:
    Task<bool> Execute();
    // With another city, as the JSON of its EpisodeStatusData.
    Task<bool> Execute(std::optional<std::string> city);

protected:
    // What the state lacks stays on the server as it was.
    Task<bool> SendState(GameStateModel state);

    CommonModel& _commonModel = inject;
    DatabaseManager& _databaseManager = inject;
    InventoryVersion& _inventoryVersion = inject;
    PlayerInventoryModel& _inventory = inject;
};

// Sends only how many in-game boosters the player has, after one was bought or used.
class BoosterSaveCommand : public SaveCommand {
public:
    Task<bool> Execute();
};

} // namespace game
