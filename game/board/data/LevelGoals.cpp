#include "board/data/ItemId.h"
#include "board/data/LevelMap.h"
#include "board/data/LevelParseData.h"

#include <algorithm>
#include <limits>

namespace game {

namespace {

Goal* Find(std::vector<Goal>& goals, int goalId)
{
    const auto found = std::ranges::find(goals, goalId, &Goal::ItemGoalId);
    return found != goals.end() ? &*found : nullptr;
}

int AmountIn(std::vector<Goal>& goals, int goalId)
{
    const Goal* const goal = Find(goals, goalId);
    return goal != nullptr ? goal->Amount : 0;
}

// Adds an item to the goal for which it counts. If `found` has no such goal yet, it gets one.
void Count(std::vector<Goal>& found, int itemId)
{
    const int goalId = ItemId::GetGoalId(itemId);
    // A popsicle counts by the cells of its stick, not by its machine.
    if (!ItemId::IsGoalItem(goalId) || ItemId::IsMultiGridBlock(itemId) || itemId == ItemId::Popsicle)
        return;
    Goal* const goal = Find(found, goalId);
    (goal != nullptr ? *goal : found.emplace_back(goalId, 0)).Amount += ItemId::GetGoalMultiplier(goalId);
}

std::vector<Goal> CountOnBoard(const LevelParseData& level)
{
    std::vector<Goal> found;
    int cells = 0;
    for (int x = 0; x < level.Width; ++x)
        for (int y = 0; y < level.Height; ++y) {
            const int main = level.MainId(x, y);
            cells += main != ItemId::Wall && main != ItemId::SpawnSeparator;
            for (const Grid<int>& ids : level.Ids)
                Count(found, ids[{x, y}]);
        }
    // Jam is collected by spreading it to every cell that has none.
    if (Goal* const jam = Find(found, ItemId::Jam))
        jam->Amount = cells - jam->Amount;
    return found;
}

std::vector<Goal> CountInQueues(const LevelParseData& level)
{
    std::vector<Goal> found;
    for (const auto& queue : level.SpawnQueues)
        for (const SpawnItem& item : queue)
            Count(found, item.ItemId);
    return found;
}

// How many items of a goal spawners and cells may draw from their groups at most.
int CountDrawn(const LevelParseData& level, int goalId)
{
    const auto brings = [goalId](const SpawnGroup& group) {
        return std::ranges::count(group.Items, goalId,
                                  [](const SpawnItem& item) { return ItemId::GetGoalId(item.ItemId); }) > 0;
    };
    for (const GridIndex& cell : level.FindSpawnerCells())
        for (const SpawnGroup* const group : level.FindGroupsOf(cell))
            if (brings(*group))
                return std::numeric_limits<int>::max();

    int count = 0;
    const auto add = [&](int id) { count += ItemId::IsGroup(id) && brings(*level.FindGroup(id)) ? 1 : 0; };
    for (const Grid<int>& ids : level.Ids)
        for (int x = 0; x < level.Width; ++x)
            for (int y = 0; y < level.Height; ++y)
                add(ids[{x, y}]);
    for (const auto& queue : level.SpawnQueues)
        for (const SpawnItem& item : queue)
            add(item.ItemId);
    return count;
}

// `placed` are the items of the goal on the first board and in the queues. They come whatever the limit.
void CheckWithinReach(const Goal& goal, const LevelParseData& level, int placed)
{
    int drawn = CountDrawn(level, goal.ItemGoalId);
    for (const MaxCount& max : level.MaxLifetimeCounts)
        if (ItemId::GetGoalId(max.ItemId) == goal.ItemGoalId)
            drawn = std::min(drawn, std::max(max.Amount - placed, 0));
    if (goal.Amount - placed > drawn)
        RefuseLevel("there are only {} of the {} {} that the player has to collect", placed + drawn,
                    goal.Amount, ItemId::GetName(goal.ItemGoalId));
}

} // namespace

void LevelParseData::CompleteGoals()
{
    std::vector<Goal> onBoard = CountOnBoard(*this), inQueues = CountInQueues(*this);

    // Obstacles on the board become goals, unless the level names an amount for them. Obstacles in the spawn
    // queues are added to either amount.
    for (const Goal& goal : onBoard)
        if (!ItemId::IsMatchItem(goal.ItemGoalId) && Find(Goals, goal.ItemGoalId) == nullptr)
            Goals.push_back(goal);
    for (const Goal& coming : inQueues)
        if (!ItemId::IsMatchItem(coming.ItemGoalId)) {
            Goal* const goal = Find(Goals, coming.ItemGoalId);
            (goal != nullptr ? *goal : Goals.emplace_back(coming.ItemGoalId, 0)).Amount += coming.Amount;
        }
    std::erase_if(Goals, [](const Goal& goal) { return goal.Amount == 0 && goal.Kind != GoalKind::Bonus; });
    if (Goals.size() > LevelConstants::MaxGoals)
        RefuseLevel("there are {} goals, with the obstacles: a level has at most {}", Goals.size(),
                    LevelConstants::MaxGoals);

    for (const Goal& goal : Goals)
        CheckWithinReach(goal, *this,
                         AmountIn(onBoard, goal.ItemGoalId) + AmountIn(inQueues, goal.ItemGoalId));

    // Unless the level sets a limit, no more obstacles of a kind are spawned than their goal asks for.
    const auto toGoal = [](const MaxCount& max) { return ItemId::GetGoalId(max.ItemId); };
    for (const Goal& goal : Goals)
        if (!ItemId::IsMatchItem(goal.ItemGoalId) &&
            std::ranges::count(MaxLifetimeCounts, goal.ItemGoalId, toGoal) == 0)
            MaxLifetimeCounts.push_back({goal.ItemGoalId, goal.Amount});
}

} // namespace game
