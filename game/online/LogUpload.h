#pragma once

#include "engine/Forward.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"

namespace game {

class LogService;
class ServerPlayerModel;
struct BuildData;

// Sends the game's logs to the server, for player support.
class LogUpload {
public:
    // True when the server has taken them.
    Task<bool> SendLogs();

private:
    BuildData& _buildData = inject;
    LogService& _logService = inject;
    ServerPlayerModel& _player = inject;
};

} // namespace game
