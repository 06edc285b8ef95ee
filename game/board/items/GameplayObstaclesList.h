#pragma once

#include "engine/data/Record.h"

#include <optional>
#include <vector>

namespace game {

using namespace engine;

// In which level the player first meets each obstacle, as a table of the content says.
struct GameplayObstaclesList {
    struct Entry {
        int ItemId = column("item");
        int Level = column("level");
    };

    // By level.
    std::vector<Entry> Entries = column("obstacles");

    // The next one to come, in this level or later.
    std::optional<Entry> FindNext(int currentLevel) const;
    // The level that brought the last one before this level; 1 where none did.
    int GetLastUnlockLevel(int currentLevel) const;
};

} // namespace game
