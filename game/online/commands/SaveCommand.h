#pragma once

#include "online/ServerCommand.h"

namespace game {

class CommonModel;
class DatabaseManager;
class InventoryVersion;
class PlayerInventoryModel;
class ProgressSaver;
struct GameStateModel;

// Sends the player's whole progress, with the city that he builds. True when the server has it.
class SaveCommand : public ServerCommand {
public:
    Task<bool> Execute();
    // Sends this city, as the JSON of its EpisodeStatusData, instead of that of the current episode. After a
    // city's last tile the current episode is already the next one.
    Task<bool> Execute(std::optional<std::string> city);

protected:
    // Sends the fields that are set. The server keeps its values for all others. `save` is null unless all
    // are set.
    Task<HttpResponse> SendState(GameStateModel state, ProgressSaver::Save* save);

    CommonModel& _commonModel = inject;
    DatabaseManager& _databaseManager = inject;
    InventoryVersion& _inventoryVersion = inject;
    PlayerInventoryModel& _inventory = inject;
    ProgressSaver& _progressSaver = inject;
};

// Sends only how many in-game boosters the player has, after one was bought or used.
class BoosterSaveCommand : public SaveCommand {
public:
    Task<bool> Execute();
};

} // namespace game
