#pragma once

#include "board/data/SpawnAttributes.h"
#include "engine/Inject.h"

#include <functional>
#include <map>
#include <optional>
#include <span>

namespace game {

class LastPlayedLevelData;
struct LevelParseData;

// Draws the items that a level leaves to chance.
class SpawnLottery {
public:
    void Initialize(const LevelParseData& level) { _level = &level; }

    using Refusal = std::function<bool(int itemId)>;

    // From one of the groups, by their weights. Where all that they have is refused it comes from the level's
    // first group, and if need be it is any colour, which never does harm.
    SpawnItem Draw(std::span<const int> groupIds, const Refusal& isRefused) const;
    // Within the limits of the level.
    SpawnItem Draw(std::span<const int> groupIds) const;

    // By item id, how many were spawned so far and how many stand on the board.
    using Counts = std::map<int, int>;
    bool IsAtLimit(int itemId, const Counts& spawned, const Counts& onBoard) const;

private:
    std::optional<SpawnItem> DrawAllowed(std::span<const int> groupIds, const Refusal& isRefused) const;
    SpawnItem DrawAny(std::span<const int> groupIds) const;
    int DrawGroup(std::span<const int> groupIds) const;

    LastPlayedLevelData& _lastPlayedLevelData = inject;

    const LevelParseData* _level = nullptr;
};

} // namespace game
