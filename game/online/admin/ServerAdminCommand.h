#pragma once

#include "engine/data/Record.h"

#include <string>
#include <vector>

namespace game {

using namespace engine;

struct KeyValuePair {
    std::string Key = column("Key");
    std::string Value = column("Value");
};

// What somebody at the server changes for a player. It comes with the answer to any request.
struct ServerAdminCommand {
    // Which change it is: see AdminChanges. It isn't told in the command itself, but before all of them.
    int Type = column("Type");
    // Only once, however often it comes.
    std::int64_t Id = column("Id");
    int MinBuildNo = column("MinBuildNo");
    std::vector<KeyValuePair> KeyValuePairs = column("params");
};

} // namespace game
