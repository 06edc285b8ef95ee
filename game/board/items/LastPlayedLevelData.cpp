/*
 * Counts what happens during one try of a level and turns some of the counts into named figures
 * for reports. Clear begins a fresh record, LevelStarted stores the try number in the prefs and
 * sets the start time, and LevelFinished copies the outcome and sets the finish time. Pops of
 * special items and combinations go through SpecialItemPopped, which uses the parts table to split
 * a combination into the items it was made of.
 */
#include "board/items/LastPlayedLevelData.h"

#include "app/persistence/Prefs.h"
#include "board/data/ItemId.h"
#include "board/data/LevelStatusData.h"
#include "engine/Time.h"
#include "mechanics/MatchInfo.h"

#include <fmt/format.h>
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

// A combination has one row for each kind of item in it. TNTRocket counts 3 popped rockets but
// takes only 1 off the board, while the Rocket row of DiscoballRocket counts no pop and still
// takes 1 off. The last rows add a pop to Rocket or TNT without taking one off the board.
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

std::string ToTryKey(int levelNo)
{
    return "try_count_level_" + std::to_string(levelNo);
}

void TakeFrom(LastPlayedLevelData::Counts& counts, int itemId, int amount)
{
    // Looks the id up with find, so an id that was never counted gets no entry, and stops at 0
    // when more is taken than was there.
    if (const auto found = counts.find(itemId); found != counts.end())
        found->second = std::max(found->second - amount, 0);
}

} // namespace

// Moves a default record over this one, so a field survives only if it is copied below. Goals and
// PreLevelBoosters are emptied too and have to be filled after this call.
void LastPlayedLevelData::Clear()
{
    // The next try may be of another level, but until it starts this is still the last one.
    LastPlayedLevelData cleared;
    cleared.LevelName = std::move(LevelName);
    cleared.LevelNo = LevelNo;
    cleared.LevelTryCount = LevelTryCount;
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
    // The amount may count one item several times, but the item leaves the board once.
    TakeFrom(TotalInBoardCounts, itemId, 1);
}

void LastPlayedLevelData::SpecialItemPopped(int itemId)
{
    ++PoppedItemCount[itemId];
    TakeFrom(TotalInBoardCounts, itemId, 1);
    // The loop has no early exit because a combination can have two rows. A plain Rocket matches
    // none and is counted by the two lines above alone.
    for (const Parts& part : parts) {
        if (part.Combo != itemId)
            continue;
        // Indexing the map would otherwise create an entry of 0 for an item that did not pop.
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
    // Needs an earlier EnhancedActivated since the last Clear: it adds the entry that back()
    // refers to, and back() on an empty vector is undefined.
    ++SpecialItemPopCountPerEnhancedActivation.back();
    ++PoppedEnhancedSpecialItems[itemId];
    // This also enters the pop in the ordinary counts, so a caller must not report the same pop to
    // ItemPopped.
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
    // Resets the counter for the next move. After three calls of AutoMatched, entry 3 grows by
    // one; a move without cascades adds nothing.
    if (const int count = std::exchange(_autoMatchCount, 0); count > 0)
        ++AutoMatchComboDepthCounts[count];
}

void LastPlayedLevelData::LevelStarted(int levelNo, UserPrefs& prefs)
{
    LevelNo = levelNo;
    LevelTryCount = GetTryCount(levelNo, prefs) + 1;
    prefs.SetInt(ToTryKey(levelNo), LevelTryCount);
    _startTime = Time::Now();
}

int LastPlayedLevelData::GetTryCount(int levelNo, const UserPrefs& prefs)
{
    return prefs.GetInt(ToTryKey(levelNo));
}

void LastPlayedLevelData::LevelFinished(const LevelStatusData& status)
{
    Won = status.State() == LevelState::Won;
    InitialMoveCount = status.InitialMoveCount();
    MovesRemained = status.MoveCount();
    _finishTime = Time::Now();
}

LastPlayedLevelData::NamedCounts LastPlayedLevelData::GetUsedBoosters() const
{
    static const std::map<int, std::string> names{
        {ItemId::Discoball, "db" },
        {ItemId::TNT,       "tnt"},
        {ItemId::Rocket,    "rkt"},
        {ItemId::Hammer,    "but"},
        {ItemId::Cutter,    "sli"},
        {ItemId::Chilibomb, "mrf"},
        {ItemId::Ladle,     "mon"}
    };
    NamedCounts used;
    // A booster listed here is reported as 1, however often it occurs; ids without a short name
    // are skipped.
    for (const int id : PreLevelBoosters)
        if (const auto name = names.find(id); name != names.end())
            used[name->second] = 1;
    for (const auto& [id, count] : UsedInGameBoosterCount)
        if (const auto name = names.find(id); name != names.end())
            used[name->second] = count;
    return used;
}

LastPlayedLevelData::GoalCounts LastPlayedLevelData::GetGoalDataForAnalytics() const
{
    GoalCounts counts;
    for (const Goal& goal : Goals) {
        // The precision cuts the name to three characters, so "Rocket" begins with "Roc". The id
        // after it keeps apart kinds whose names start alike.
        const std::string key = fmt::format("{:.3}_{}", ItemId::GetName(goal.ItemGoalId), goal.ItemGoalId);
        counts.All.emplace(key, goal.Amount);
        counts.Remaining.emplace(key, goal.Amount - goal.CollectedAmount);
    }
    return counts;
}

int LastPlayedLevelData::TimeSpentInSeconds() const
{
    // Means something only after LevelFinished, as Clear sets the finish time back to zero.
    return static_cast<int>((_finishTime - _startTime).count());
}

} // namespace game
