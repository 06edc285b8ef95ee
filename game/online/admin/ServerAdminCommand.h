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

// An administrator's change to a player's data. It comes with the answer to any request.
struct ServerAdminCommand {
    // Kind of change, see AdminChanges. The server sends it in a header, not in the command.
    int Type = column("Type");
    // Identifies the command. One with the same id is never carried out twice.
    std::int64_t Id = column("Id");
    int MinBuildNo = column("MinBuildNo");
    std::vector<KeyValuePair> KeyValuePairs = column("params");
};

} // namespace game
