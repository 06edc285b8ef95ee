#pragma once

#include "online/ServerCommand.h"

#include <map>

namespace game {

// Gets the records of all live events, as JSON by the events' ids. Nothing where they can't be had.
class GetAllLiveopsCommand : public ServerCommand {
public:
    Task<std::optional<std::map<std::string, std::string>>> Execute();
};

} // namespace game
