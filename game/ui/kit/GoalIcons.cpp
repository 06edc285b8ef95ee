/*
 * Maps items to their goal pictures, read from a JSON object of item names and sprite names. Both
 * names are resolved on loading, so a wrong one fails there with an exception. Find then needs
 * only the id and returns null for items without an entry.
 */
#include "ui/kit/GoalIcons.h"

#include "board/data/ItemId.h"
#include "engine/data/Json.h"
#include "engine/graphics/Sprite.h"

#include <nlohmann/json.hpp>

namespace game {

REGISTER_ASSET(GoalIcons, ".goals.json");

GoalIcons::GoalIcons(const AssetFile& file, AssetSource& assets)
{
    const Json content = ParseJson(file.Content);
    for (const auto& [item, picture] : content.items()) {
        const std::optional<int> id = ItemId::FindByName(item);
        const void* icon = assets.FindAsset(TagOf<Sprite>(), picture.get<std::string>());
        // If both are unknown, the message names the item.
        if (!id || icon == nullptr)
            throw std::runtime_error("There is no " + (id ? "picture " + picture.dump() : "item " + item) +
                                     ".");
        _icons[*id] = static_cast<const Sprite*>(icon);
    }
}

const Sprite* GoalIcons::Find(int itemId) const
{
    const auto found = _icons.find(itemId);
    return found != _icons.end() ? found->second : nullptr;
}

} // namespace game
