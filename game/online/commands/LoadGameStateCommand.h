#pragma once

#include "economy/GameStateModel.h"
#include "online/ServerCommand.h"

namespace game {

// Gets the player's progress from the server. All fields are empty for a new player. Nothing if there is no
// valid answer.
class LoadGameStateCommand : public ServerCommand {
public:
    Task<std::optional<GameStateModel>> Execute();
};

} // namespace game
