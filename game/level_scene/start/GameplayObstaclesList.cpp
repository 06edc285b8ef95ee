/*
 * Tells in which level each obstacle is first met, and checks that content against the levels
 * themselves. The constructor sorts the entries by level, on which the binary searches of FindNext
 * and GetLastUnlockLevel rely. Both use the same bound: one returns the entry there, the other the
 * level of the entry before it.
 */
#include "level_scene/start/GameplayObstaclesList.h"

#include "board/data/ItemKind.h"
#include "board/data/LevelLoader.h"
#include "engine/assets/ContentCheck.h"
#include "engine/data/Json.h"

#include <algorithm>
#include <fmt/format.h>
#include <map>
#include <ranges>

namespace game {

namespace {

// An obstacle introduces itself in the first level that has it, and a level introduces only one.
void CheckIntroductions(ContentCheck& check)
{
    std::map<int, int> firstLevels;
    // try_emplace keeps the level that comes first for a goal id, which relies on Keys listing the
    // levels in ascending order.
    for (const std::string& name : check.Keys<LevelParseData>())
        for (const int id : check.Find<LevelParseData>(name)->FindRequiredItems() | std::views::keys)
            firstLevels.try_emplace(ItemId::GetGoalId(id), LevelLoader::GetLevelNoFromName(name));

    const auto* const list = check.Find<GameplayObstaclesList>("gameplay_obstacles");
    for (const int id : list != nullptr ? ItemKind::FindObstacles() : std::vector<int>()) {
        check.Where = fmt::format("bundles/item_{0}/{0}.obstacle.json", ItemId::GetName(id));
        const auto entry = std::ranges::find(list->Entries(), id, &GameplayObstaclesList::Entry::ItemId);
        const int level = entry != list->Entries().end() ? entry->Level : 0;
        // An obstacle that is in no level gets 0 here, the same value as one without an entry.
        const int first = firstLevels[id];
        if (first == 0 && level != 0)
            check.Refuse("no level has the obstacle yet, so leave out \"level\"");
        else if (first != level)
            check.Refuse("\"level\" has to be {}, the first that has the obstacle", first);
        else if (level != 0 && list->FindNext(level)->ItemId != id)
            check.Refuse("level {} already introduces another obstacle", level);
    }
}
REGISTER_CHECK(CheckIntroductions);

} // namespace

REGISTER_ASSET(GameplayObstaclesList, ".obstacles.json");

GameplayObstaclesList::GameplayObstaclesList(const AssetFile& file)
{
    const auto levels = FromJson<std::map<std::string, int>>(file.Content, file.Key);
    if (!levels)
        throw std::runtime_error(levels.Error());
    for (const auto& [name, level] : *levels) {
        const std::optional<int> id = ItemId::FindByName(name);
        if (!id)
            throw std::runtime_error("there is no item '" + name + "'");
        _entries.push_back({*id, level});
    }
    std::ranges::sort(_entries, {}, &Entry::Level);
}

std::optional<GameplayObstaclesList::Entry> GameplayObstaclesList::FindNext(int currentLevel) const
{
    // With 5 and 10 in the list, level 5 finds 5, level 6 finds 10, and level 11 finds nothing.
    const auto next = std::ranges::lower_bound(_entries, currentLevel, {}, &Entry::Level);
    return next != _entries.end() ? std::optional(*next) : std::nullopt;
}

int GameplayObstaclesList::GetLastUnlockLevel(int currentLevel) const
{
    // For level 6 the bound is 10 and the entry before it 5. Level 5 has nothing before it, nor
    // has an empty list.
    const auto next = std::ranges::lower_bound(_entries, currentLevel, {}, &Entry::Level);
    return next != _entries.begin() ? std::prev(next)->Level : 1;
}

} // namespace game
