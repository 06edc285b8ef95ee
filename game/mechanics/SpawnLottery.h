#pragma once

#include "board/data/SpawnAttributes.h"
#include "engine/container/Inject.h"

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

    // Draws an item from one of the groups, which are chosen by weight. Where everything is refused it draws
    // from ItemId::Group1, and in the end takes what is refused: a match item if there is one, or else an
    // item of the groups.
    SpawnItem Draw(std::span<const int> groupIds, const Refusal& isRefused) const;
    // Draws for a spawner: refuses items that can't fall, or have reached the level's MaxLifetimeCounts or
    // MaxBoardCounts.
    SpawnItem Draw(std::span<const int> groupIds) const;

    // Items by id: how many were spawned so far, or stand on the board.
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
