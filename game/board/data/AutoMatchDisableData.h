#pragma once

#include <unordered_set>

namespace game {

// The PoolInstanceIds of the items that match nothing while a discoball or a blender works on them. Whoever
// adds an id removes it again.
struct AutoMatchDisableData {
    std::unordered_set<int> PoolInstanceIds;
};

} // namespace game
