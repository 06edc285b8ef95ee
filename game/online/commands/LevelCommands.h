#pragma once

#include "online/ServerCommand.h"

namespace game {

class CommonModel;
class PlayerInventoryModel;

// Base of the commands that report the start and the end of a level, with what the player has at that moment.
class LevelCommand : public ServerCommand {
protected:
    struct LevelRequest;

    LevelRequest CreateRequest() const;
    // Sends the request. If that fails, the next request also sends the whole progress.
    Task<> Report(std::string_view name, std::string_view endpoint, std::string request);
    // Also sends the whole progress, since the player may have spent coins for what the report contains.
    Task<> ReportWithoutCoins(std::string_view name, std::string_view endpoint);

    CommonModel& _commonModel = inject;
    PlayerInventoryModel& _inventory = inject;
};

class LevelStartCommand : public LevelCommand {
public:
    Task<> Execute();
};

// Run this after the rewards were granted, since it sends the new amounts.
class LevelWinCommand : public LevelCommand {
public:
    Task<> Execute();
};

class LevelLoseCommand : public LevelCommand {
public:
    Task<> Execute();
};

} // namespace game
