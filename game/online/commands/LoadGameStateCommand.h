#pragma once

#include "economy/GameStateModel.h"
#include "online/ServerCommand.h"

namespace game {

// Gets the player's progress as the server knows it. Nothing where it can't be had.
class LoadGameStateCommand : public ServerCommand {
public:
    Task<std::optional<GameStateModel>> Execute();
};

} // namespace game
