#include "board/items/LastPlayedLevelData.h"

#include "board/data/ItemId.h"
#include "engine/Time.h"
#include "mechanics/MatchInfo.h"

#include <utility>

namespace game {

namespace {

// What a combination counts as: special items that pop, and those of them that stood on the board.
struct Parts {
    int Combo;
    int Item;
    int Popped;
    int OnBoard;
};

constexpr Parts parts[] = {
    {ItemId::HelibombHelibomb,           ItemId::Helibomb,  3, 2},
    {ItemId::RocketHelibomb,             ItemId::Helibomb,  1, 1},
    {ItemId::RocketHelibomb,             ItemId::Rocket,    1, 1},
    {ItemId::RocketRocket,               ItemId::Rocket,    2, 2},
    {ItemId::TNTHelibomb,                ItemId::Helibomb,  1, 1},
    {ItemId::TNTHelibomb,                ItemId::TNT,       1, 1},
    {ItemId::TNTRocket,                  ItemId::Rocket,    3, 1},
    {ItemId::TNTRocket,                  ItemId::TNT,       1, 1},
    {ItemId::TNTTNT,                     ItemId::TNT,       2, 2},
    {ItemId::DiscoballHelibomb,          ItemId::Discoball, 1, 1},
    {ItemId::DiscoballHelibomb,          ItemId::Helibomb,  0, 1},
    {ItemId::DiscoballRocket,            ItemId::Discoball, 1, 1},
    {ItemId::DiscoballRocket,            ItemId::Rocket,    0, 1},
    {ItemId::DiscoballTNT,               ItemId::Discoball, 1, 1},
    {ItemId::DiscoballTNT,               ItemId::TNT,       0, 1},
    {ItemId::DiscoballDiscoball,         ItemId::Discoball, 2, 2},
    {ItemId::SingleAxisRocketVertical,   ItemId::Rocket,    1, 0},
    {ItemId::SingleAxisRocketHorizontal, ItemId::Rocket,    1, 0},
    {ItemId::SmallTNT,                   ItemId::TNT,       1, 0},
};

void TakeFrom(LastPlayedLevelData::Counts& counts, int itemId, int amount)
{
    if (const auto found = counts.find(itemId); found != counts.end())
        found->second = std::max(found->second - amount, 0);
}

} // namespace

void LastPlayedLevelData::Clear()
{
    // The next try may be of another level, but until it starts this is still the last one.
    LastPlayedLevelData cleared;
    cleared.LevelName = std::move(LevelName);
    cleared.LevelNo = LevelNo;
    cleared._startTime = Time::Now();
    *this = std::move(cleared);
}

void LastPlayedLevelData::ItemSpawned(int itemId)
{
    ++TotalSpawnedItemCount[itemId];
    ++TotalInBoardCounts[itemId];
}

void LastPlayedLevelData::ItemPopped(int itemId, int amount)
{
    if (ItemId::IsSpecialItemOrCombo(itemId)) {
        SpecialItemPopped(itemId);
        return;
    }
    PoppedItemCount[itemId] += amount;
    TakeFrom(TotalInBoardCounts, itemId, 1);
}

void LastPlayedLevelData::SpecialItemPopped(int itemId)
{
    ++PoppedItemCount[itemId];
    TakeFrom(TotalInBoardCounts, itemId, 1);
    for (const Parts& part : parts) {
        if (part.Combo != itemId)
            continue;
        if (part.Popped > 0)
            PoppedItemCount[part.Item] += part.Popped;
        TakeFrom(TotalInBoardCounts, part.Item, part.OnBoard);
    }
}

void LastPlayedLevelData::EnhancedActivated(int moveCount)
{
    ++ActivatedEnhancedCount;
    EnhancedActivatedMoveCounts.push_back(moveCount);
    SpecialItemPopCountPerEnhancedActivation.push_back(0);
}

void LastPlayedLevelData::EnhancedSpecialItemPopped(int itemId)
{
    ++PoppedEnhancedSpecialItemCount;
    ++SpecialItemPopCountPerEnhancedActivation.back();
    ++PoppedEnhancedSpecialItems[itemId];
    SpecialItemPopped(itemId);
}

void LastPlayedLevelData::OnSwipedMatch(const MatchInfo& match)
{
    if (match.IsPop())
        ++NormalSwipedMatchCount;
    else
        ++SpecialItemsCreatedBySwipedMatch[match.MatchType];
}

void LastPlayedLevelData::AutoMatchesEnded()
{
    if (const int count = std::exchange(_autoMatchCount, 0); count > 0)
        ++AutoMatchComboDepthCounts[count];
}

void LastPlayedLevelData::LevelStarted(int levelNo)
{
    LevelNo = levelNo;
    _startTime = Time::Now();
}

void LastPlayedLevelData::LevelFinished()
{
    _finishTime = Time::Now();
}

int LastPlayedLevelData::TimeSpentInSeconds() const
{
    return static_cast<int>((_finishTime - _startTime).count());
}

} // namespace game
