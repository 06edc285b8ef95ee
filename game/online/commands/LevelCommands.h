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
