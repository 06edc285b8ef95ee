#pragma once

#include "online/ServerCommand.h"

namespace game {

struct ExecutedCommand {
    std::int64_t Id = column("id");
    int Status = column("status");
};

// Reports the outcomes of admin commands to the server.
class AdminCommandExecutedCommand : public ServerCommand {
public:
    Task<> Execute(std::vector<ExecutedCommand> commands);
};

} // namespace game
