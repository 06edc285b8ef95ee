#pragma once

#include "engine/tasks/Task.h"

#include <map>
#include <optional>
#include <string>

namespace game {

using namespace engine;

// The copies of the events' records on the server, as JSON by the events' ids. Bound where there is a server.
class ILiveopsBackup {
public:
    virtual Task<bool> Save(std::string liveopsId, std::string record) = 0;
    // All records by event id. Nothing if they can't be loaded.
    virtual Task<std::optional<std::map<std::string, std::string>>> Load() = 0;

protected:
    ~ILiveopsBackup() = default;
};

} // namespace game
