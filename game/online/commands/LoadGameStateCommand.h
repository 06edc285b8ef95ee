#pragma once

#include "economy/GameStateModel.h"
#include "online/ServerCommand.h"

namespace game {

// Gets the player's progress as the server knows it; of a new player it knows nothing yet. Nothing at all
// where the server can't be asked.
class LoadGameStateCommand : public ServerCommand {
public:
    Task<std::optional<GameStateModel>> Execute();
};

} // namespace game
