/*
 * Gathers the numbers of one try of a level while it is played and turns some of them into the
 * form that reports need. Clear() wipes the try before, LevelStarted() raises the stored try count
 * and starts the clock, and LevelFinished() takes the result and stops the clock. In between, the
 * counting methods add to maps by id, where a missing entry counts as 0. Cascades gather in a
 * private counter until AutoMatchesEnded() files them.
 */
#include "board/level/LastPlayedLevelData.h"

#include "app/persistence/Prefs.h"
#include "board/data/ItemId.h"
#include "board/data/LevelStatusData.h"
#include "engine/Time.h"
#include "mechanics/MatchInfo.h"
#include "online/analytics/BoosterAnalyticsName.h"

#include <fmt/format.h>
#include <utility>

namespace game {

namespace {

// A popped `Whole`, which is a combination or an item that a discoball has made, also counts as `Count`
// special items of the kind `Item`.
struct Part {
    int Whole;
    int Item;
    int Count;
};

// One row for each kind that a whole contains, so a whole can have several rows.
constexpr Part parts[] = {
    {ItemId::HelibombHelibomb,           ItemId::Helibomb,  3},
    {ItemId::RocketHelibomb,             ItemId::Helibomb,  1},
    {ItemId::RocketHelibomb,             ItemId::Rocket,    1},
    {ItemId::RocketRocket,               ItemId::Rocket,    2},
    {ItemId::TNTHelibomb,                ItemId::Helibomb,  1},
    {ItemId::TNTHelibomb,                ItemId::TNT,       1},
    {ItemId::TNTRocket,                  ItemId::Rocket,    3},
    {ItemId::TNTRocket,                  ItemId::TNT,       1},
    {ItemId::TNTTNT,                     ItemId::TNT,       2},
    {ItemId::DiscoballDiscoball,         ItemId::Discoball, 2},
    {ItemId::SingleAxisRocketVertical,   ItemId::Rocket,    1},
    {ItemId::SingleAxisRocketHorizontal, ItemId::Rocket,    1},
    {ItemId::SmallTNT,                   ItemId::TNT,       1},
};

std::string ToTryKey(int levelNo)
{
    return "try_count_level_" + std::to_string(levelNo);
}

} // namespace

void LastPlayedLevelData::Clear()
{
    // Keeps which level was played last until the next one starts.
    LastPlayedLevelData cleared;
    cleared.LevelName = std::move(LevelName);
    cleared.LevelNo = LevelNo;
    cleared.LevelTryCount = LevelTryCount;
    // LevelStarted() sets this again, so the time between the two calls doesn't count as play.
    cleared._startTime = Time::Now();
    *this = std::move(cleared);
}

void LastPlayedLevelData::ItemSpawned(int itemId)
{
    // This total keeps growing, while the count below falls again in ItemLeftBoard().
    ++TotalSpawnedItemCount[itemId];
    ++TotalInBoardCounts[itemId];
}

void LastPlayedLevelData::ItemLeftBoard(int itemId)
{
    // The item may come from the try before, whose counts were cleared.
    if (const auto found = TotalInBoardCounts.find(itemId); found != TotalInBoardCounts.end())
        found->second = std::max(found->second - 1, 0);
}

void LastPlayedLevelData::ItemPopped(int itemId, int amount)
{
    // The whole keeps its own count besides those of its parts. One TNTRocket adds 1 to TNTRocket,
    // 3 to Rocket and 1 to TNT, so the loop must not stop at the first matching row.
    PoppedItemCount[itemId] += amount;
    for (const Part& part : parts)
        if (part.Whole == itemId)
            PoppedItemCount[part.Item] += part.Count;
}

void LastPlayedLevelData::EnhancedActivated(int moveCount)
{
    ++ActivatedEnhancedCount;
    EnhancedActivatedMoveCounts.push_back(moveCount);
    // Opens a new entry, to which EnhancedSpecialItemPopped() adds until the next activation. The
    // two lists grow together, so equal indices belong to the same activation.
    SpecialItemPopCountPerEnhancedActivation.push_back(0);
}

void LastPlayedLevelData::EnhancedSpecialItemPopped(int itemId)
{
    ++PoppedEnhancedSpecialItemCount;
    // Needs an earlier EnhancedActivated() in this try, as back() requires a list that isn't
    // empty.
    ++SpecialItemPopCountPerEnhancedActivation.back();
    ++PoppedEnhancedSpecialItems[itemId];
    // Includes the item in the general counts, so a separate ItemPopped() for it would count it
    // twice.
    ItemPopped(itemId);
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
    // Resets the counter for the next move while reading it. Three cascades add 1 to the entry for
    // 3; a move without any leaves no entry.
    if (const int count = std::exchange(_autoMatchCount, 0); count > 0)
        ++AutoMatchComboDepthCounts[count];
}

void LastPlayedLevelData::LevelStarted(int levelNo, UserPrefs& prefs)
{
    LevelNo = levelNo;
    // The count comes from the preferences rather than from the field, so it goes on from earlier
    // sessions and from other levels played in between.
    LevelTryCount = GetTryCount(levelNo, prefs) + 1;
    prefs.SetInt(ToTryKey(levelNo), LevelTryCount);
    _startTime = Time::Now();
}

int LastPlayedLevelData::GetTryCount(int levelNo, const UserPrefs& prefs)
{
    // Bounds whatever is stored: -5 reads as 0, and anything above 99,999 reads as 99,999.
    return std::clamp(prefs.GetInt(ToTryKey(levelNo)), 0, 99'999);
}

void LastPlayedLevelData::LevelFinished(const LevelStatusData& status)
{
    // Call this after the state has been set, since any state other than Won counts as not won.
    Won = status.State() == LevelState::Won;
    InitialMoveCount = status.InitialMoveCount();
    MovesRemained = status.MoveCount();
    _finishTime = Time::Now();
}

LastPlayedLevelData::NamedCounts LastPlayedLevelData::GetUsedBoosters() const
{
    NamedCounts used;
    // A booster in this list counts as 1, even if it is listed twice.
    for (const int id : PreLevelBoosters)
        used[std::string(GetBoosterAnalyticsName(id))] = 1;
    for (const auto& [id, count] : UsedInGameBoosterCount)
        used[std::string(GetBoosterAnalyticsName(id))] = count;
    return used;
}

LastPlayedLevelData::GoalCounts LastPlayedLevelData::GetGoalDataForAnalytics() const
{
    GoalCounts counts;
    for (const Goal& goal : Goals) {
        // The first three letters of the name and the id, as in "box_31". The id keeps items apart
        // whose names begin alike.
        const std::string key = fmt::format("{:.3}_{}", ItemId::GetName(goal.ItemGoalId), goal.ItemGoalId);
        // If two goals have the same item, emplace keeps the first in both maps.
        counts.All.emplace(key, goal.Amount);
        counts.Remaining.emplace(key, goal.Amount - goal.CollectedAmount);
    }
    return counts;
}

int LastPlayedLevelData::TimeSpentInSeconds() const
{
    // Drops the fraction: 61.9 seconds give 61. The result has a meaning after LevelFinished(),
    // because Clear() sets the finish time back to 0.
    return static_cast<int>((_finishTime - _startTime).count());
}

} // namespace game
