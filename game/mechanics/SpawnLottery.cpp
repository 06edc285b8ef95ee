#include "mechanics/SpawnLottery.h"

#include "app/util/CollectionExtensions.h"
#include "board/data/ItemId.h"
#include "board/data/LevelParseData.h"
#include "board/items/LastPlayedLevelData.h"
#include "engine/Random.h"

#include <algorithm>
#include <numeric>

namespace game {

namespace {

constexpr int maxDraws = 100;

} // namespace

SpawnItem SpawnLottery::Draw(std::span<const int> groupIds, const Refusal& isRefused) const
{
    const auto draw = [&] { return PickRandom(_level->FindGroup(DrawGroup(groupIds))->Items); };
    for (int i = 0; i < maxDraws; ++i)
        if (const SpawnItem item = draw(); !isRefused(item.ItemId))
            return item;

    for (const int id : groupIds)
        for (const SpawnItem& item : _level->FindGroup(id)->Items)
            if (ItemId::IsMatchItem(item.ItemId))
                return item;
    return draw();
}

SpawnItem SpawnLottery::Draw(std::span<const int> groupIds) const
{
    return Draw(groupIds, [this](int itemId) {
        return IsAtLimit(itemId, _lastPlayedLevelData.TotalSpawnedItemCount,
                         _lastPlayedLevelData.TotalInBoardCounts);
    });
}

int SpawnLottery::DrawGroup(std::span<const int> groupIds) const
{
    if (groupIds.size() == 1)
        return groupIds.front();
    const auto weightOf = [this](int id) { return _level->FindGroup(id)->Weight; };
    float left = Random::Value();
    left *= std::accumulate(groupIds.begin(), groupIds.end(), 0.0f,
                            [&](float sum, int id) { return sum + weightOf(id); });
    for (const int id : groupIds)
        if ((left -= weightOf(id)) <= 0)
            return id;
    return groupIds.back();
}

bool SpawnLottery::IsAtLimit(int itemId, const Counts& spawned, const Counts& onBoard) const
{
    const auto reaches = [itemId](const std::vector<MaxCount>& limits, const Counts& counts) {
        const auto limit = std::ranges::find(limits, itemId, &MaxCount::ItemId);
        const auto count = counts.find(itemId);
        return limit != limits.end() && count != counts.end() && count->second >= limit->Amount;
    };
    return reaches(_level->MaxLifetimeCounts, spawned) || reaches(_level->MaxBoardCounts, onBoard);
}

} // namespace game
