#pragma once

#include "engine/assets/AssetType.h"

#include <optional>
#include <vector>

namespace game {

using namespace engine;

// In which level the player first meets each obstacle, in the order of the levels. From the
// "NAME.obstacle.json" of all obstacles, the packer makes "gameplay_obstacles.obstacles.json":
//     {"box": 5, "biscuit": 10}
class GameplayObstaclesList {
public:
    struct Entry {
        int ItemId;
        int Level;
    };

    // Throws if there is no such item.
    explicit GameplayObstaclesList(const AssetFile& file);

    const std::vector<Entry>& Entries() const { return _entries; }

    // The next obstacle that is new to the player, in this level or later.
    std::optional<Entry> FindNext(int currentLevel) const;
    // The last level before this one that brought a new obstacle; 1 if none did.
    int GetLastUnlockLevel(int currentLevel) const;

private:
    std::vector<Entry> _entries;
};

} // namespace game
