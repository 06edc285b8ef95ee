#pragma once

#include <unordered_set>

namespace game {

// Items that cascades leave alone while something works on them.
struct AutoMatchDisableData {
    std::unordered_set<int> PoolInstanceIds;
};

} // namespace game
