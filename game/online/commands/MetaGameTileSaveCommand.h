#pragma once

#include "online/ServerCommand.h"

namespace game {

// Sends the record of a live event, as JSON, so that the player finds it on another device. True when the
// server has it.
class MetaGameTileSaveCommand : public ServerCommand {
public:
    Task<bool> Execute(std::string liveopsId, std::string record);
};

} // namespace game
