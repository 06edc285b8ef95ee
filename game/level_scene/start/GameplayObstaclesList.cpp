#include "level_scene/start/GameplayObstaclesList.h"

#include "board/data/ItemId.h"
#include "engine/data/Json.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace game {

REGISTER_ASSET(GameplayObstaclesList, ".obstacles.json");

GameplayObstaclesList::GameplayObstaclesList(const AssetFile& file)
{
    const Json content = ParseJson(file.Content);
    for (const auto& [name, level] : content.items()) {
        const std::optional<int> id = ItemId::FindByName(name);
        if (!id)
            throw std::runtime_error("there is no item '" + name + "'");
        _entries.push_back({*id, level.get<int>()});
    }
    if (!std::ranges::is_sorted(_entries, {}, &Entry::Level))
        throw std::runtime_error("the obstacles aren't in the order of their levels");
}

std::optional<GameplayObstaclesList::Entry> GameplayObstaclesList::FindNext(int currentLevel) const
{
    const auto next = std::ranges::lower_bound(_entries, currentLevel, {}, &Entry::Level);
    return next != _entries.end() ? std::optional(*next) : std::nullopt;
}

int GameplayObstaclesList::GetLastUnlockLevel(int currentLevel) const
{
    const auto next = std::ranges::lower_bound(_entries, currentLevel, {}, &Entry::Level);
    return next != _entries.begin() ? std::prev(next)->Level : 1;
}

} // namespace game
