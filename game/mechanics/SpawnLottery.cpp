/*
 * Draws spawn items in two steps: a group by its weight, then an item of that group. Refused
 * results are drawn again up to a limit, after which Draw falls back to other groups and at last
 * accepts a refused item, so that its caller gets an item in any case. Initialize has to be called
 * first, since the draws read the level through a pointer that starts as null.
 */
#include "mechanics/SpawnLottery.h"

#include "app/util/CollectionExtensions.h"
#include "board/data/ItemId.h"
#include "board/data/ItemKind.h"
#include "board/data/LevelParseData.h"
#include "board/level/LastPlayedLevelData.h"
#include "engine/Random.h"

#include <algorithm>
#include <array>
#include <numeric>

namespace game {

namespace {

// Bounds the loop in DrawAllowed, which would never end if every item were refused.
constexpr int maxDraws = 100;

} // namespace

SpawnItem SpawnLottery::Draw(std::span<const int> groupIds, const Refusal& isRefused) const
{
    if (const std::optional<SpawnItem> item = DrawAllowed(groupIds, isRefused))
        return *item;
    // If all are refused, draws from the level's usual items.
    constexpr std::array usual{ItemId::Group1};
    // A level may lack Group1; then the given groups get a second round of draws.
    const std::span<const int> others = _level->FindGroup(ItemId::Group1) != nullptr ? usual : groupIds;
    if (const std::optional<SpawnItem> item = DrawAllowed(others, isRefused))
        return *item;
    // This takes the first match item in the order of the lists, neither drawn nor checked for
    // refusal.
    for (const int id : others)
        for (const SpawnItem& item : _level->FindGroup(id)->Items)
            if (ItemId::IsMatchItem(item.ItemId))
                return item;
    return DrawAny(groupIds);
}

std::optional<SpawnItem> SpawnLottery::DrawAllowed(std::span<const int> groupIds,
                                                   const Refusal& isRefused) const
{
    for (int i = 0; i < maxDraws; ++i)
        if (const SpawnItem item = DrawAny(groupIds); !isRefused(item.ItemId))
            return item;
    // This means that maxDraws results in a row were refused, which can also happen when an
    // allowed item is rare.
    return std::nullopt;
}

SpawnItem SpawnLottery::DrawAny(std::span<const int> groupIds) const
{
    return PickRandom(_level->FindGroup(DrawGroup(groupIds))->Items);
}

SpawnItem SpawnLottery::Draw(std::span<const int> groupIds) const
{
    return Draw(groupIds, [this](int itemId) {
        return !ItemKind::Of(itemId).CanFall() ||
               IsAtLimit(itemId, _lastPlayedLevelData.TotalSpawnedItemCount,
                         _lastPlayedLevelData.TotalInBoardCounts);
    });
}

int SpawnLottery::DrawGroup(std::span<const int> groupIds) const
{
    // With a single group its weight doesn't matter, and no random number is used up.
    if (groupIds.size() == 1)
        return groupIds.front();
    const auto weightOf = [this](int id) { return _level->FindGroup(id)->Weight; };
    float left = Random::Value();
    // Scales the random value to the sum of the weights, from which the loop takes one weight
    // after another. With weights 3 and 1 a value of 0.8 becomes 3.2; the first group leaves 0.2
    // and the second goes below 0, so the second is chosen.
    left *= std::accumulate(groupIds.begin(), groupIds.end(), 0.0f,
                            [&](float sum, int id) { return sum + weightOf(id); });
    for (const int id : groupIds)
        if ((left -= weightOf(id)) <= 0)
            return id;
    // Rounding of the floats can leave a small rest above 0 after the last group. The list must
    // not be empty.
    return groupIds.back();
}

bool SpawnLottery::IsAtLimit(int itemId, const Counts& spawned, const Counts& onBoard) const
{
    const auto reaches = [itemId](const std::vector<MaxCount>& limits, const Counts& counts) {
        const auto limit = std::ranges::find(limits, itemId, &MaxCount::ItemId);
        const auto count = counts.find(itemId);
        // An id that is missing from the limits or from the counts isn't at its limit. With an
        // Amount of 2, a count of 1 passes and a count of 2 is refused.
        return limit != limits.end() && count != counts.end() && count->second >= limit->Amount;
    };
    return reaches(_level->MaxLifetimeCounts, spawned) || reaches(_level->MaxBoardCounts, onBoard);
}

} // namespace game
