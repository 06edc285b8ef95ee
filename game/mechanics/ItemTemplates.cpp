/*
 * Finds the template for each kind of item and keeps the bundles loaded that the current level
 * needs. Load compares the bundles of the wanted ids with those in _loaded, drops what is no
 * longer needed and fetches the rest; Get and FindEffect then look templates up by name. Two
 * content checks report levels and obstacles whose files are missing.
 */
#include "mechanics/ItemTemplates.h"

#include "app/bundles/AssetBundleManager.h"
#include "board/data/ItemKind.h"
#include "board/data/LevelParseData.h"
#include "board/items/Item.h"
#include "engine/assets/ContentCheck.h"
#include "ui/kit/GoalIcons.h"

#include <fmt/format.h>
#include <map>
#include <ranges>

namespace game {

namespace {

// All items that a level needs must exist.
void CheckItemsOfLevels(ContentCheck& check)
{
    for (const std::string& level : check.Keys<LevelParseData>()) {
        check.Where = level;
        for (const int itemId : check.Find<LevelParseData>(level)->FindRequiredItems() | std::views::keys)
            check.Expect<Item>(ItemId::GetName(itemId));
    }
}
REGISTER_CHECK(CheckItemsOfLevels);

// What players see of an obstacle before it is loaded comes from its file "NAME.obstacle.json".
void CheckObstacles(ContentCheck& check)
{
    // Null without the icons' file; then every obstacle is refused below.
    const auto* const icons = check.Find<GoalIcons>("goal_icons");
    for (const int id : ItemKind::FindObstacles()) {
        const std::string_view name = ItemId::GetName(id);
        check.Where = fmt::format("bundles/item_{}", name);
        if (icons == nullptr || icons->Find(id) == nullptr)
            check.Refuse("there is no {}.obstacle.json, which introduces the obstacle to players", name);
        if (!check.Has<Item>(name))
            check.Refuse("there is no {}.json, the template with the obstacle's component", name);
    }
}
REGISTER_CHECK(CheckObstacles);

} // namespace

std::string ItemTemplates::GetBundle(int itemId)
{
    // Several ids can share a bundle: all match items lie in one, and EmptySpreadingItem uses that
    // of Jam. Other ids get the bundle of their own name.
    if (ItemId::IsMatchItem(itemId) || itemId == ItemId::StaticProxyItem)
        return "basic_items";
    if (ItemId::IsSpecialItemOrCombo(itemId))
        return "special_items";
    return fmt::format("item_{}",
                       ItemId::GetName(itemId == ItemId::EmptySpreadingItem ? ItemId::Jam : itemId));
}

Task<> ItemTemplates::Load(std::vector<int> itemIds)
{
    std::set<std::string> needed;
    for (const int id : itemIds)
        needed.insert(GetBundle(id));
    // A bundle that can't be unloaded stays in _loaded, so it counts as present if it is needed
    // again, and otherwise the next Load tries once more.
    std::erase_if(_loaded, [&](const std::string& bundle) {
        return !needed.contains(bundle) && _assetBundleManager.UnloadAssetBundle(bundle);
    });

    // Starts all loads before it waits for the first, so that they run at the same time.
    std::map<std::string, Task<bool>> loads;
    for (const std::string& bundle : needed)
        if (!_loaded.contains(bundle))
            loads.emplace(bundle, _assetBundleManager.LoadAssetBundle(bundle));
    // Only what has really been loaded is noted, so a later Load tries a failed bundle again.
    for (const auto& [bundle, load] : loads)
        if (co_await load)
            _loaded.insert(bundle);
}

const Template& ItemTemplates::Get(int itemId) const
{
    // An item can't be made without its template, so this throws, whereas FindEffect leaves a null
    // result to its caller.
    if (const auto* found = _assetBundleManager.LoadAsset<Template>(ItemId::GetName(itemId)))
        return *found;
    throw std::runtime_error(fmt::format("There is no template for item {}.", itemId));
}

void ItemTemplates::Dispose()
{
    for (const std::string& bundle : _loaded)
        _assetBundleManager.UnloadAssetBundle(bundle);
}

const Template* ItemTemplates::FindEffect(std::string_view name) const
{
    return _assetBundleManager.LoadAsset<Template>(name);
}

} // namespace game
