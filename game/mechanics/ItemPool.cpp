/*
 * Makes the items of a level in advance, inactive, and lends them out again and again. Load
 * fetches the templates and then fills a free list for each item id; Spawn takes the first item
 * there that has rested long enough, and Despawn puts it back with the time. Each use has its own
 * PoolInstanceId, and -1 marks an item that has been given back.
 */
#include "mechanics/ItemPool.h"

#include "board/data/ItemId.h"
#include "board/level/LevelSignals.h"
#include "engine/Time.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "engine/scene/Template.h"
#include "engine/scene/Transform.h"
#include "mechanics/IItemTemplates.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace game {

namespace {

// More than expected, since the freed ones rest before they are used again.
constexpr float headroom = 1.2f;
constexpr Seconds cooldown = 1s;
constexpr int growthCount = 3;

// So far in the past that a new item needs no rest.
constexpr Seconds neverUsed{-1000};

} // namespace

TemporaryItem::~TemporaryItem()
{
    // Null after a move, when the other object has taken over the duty to despawn.
    if (_item != nullptr)
        _pool->Despawn(*_item);
}

void TemporaryItem::SetPosition(const Vec3& position) const
{
    _item->transform().SetPosition(position);
}

Task<> ItemPool::Load(std::map<int, int> required)
{
    std::vector<int> ids;
    for (const int id : required | std::views::keys)
        ids.push_back(id);
    co_await _templates.Load(std::move(ids));
    // Rounded up, so 4 needed items become 5 (4.8). The templates must be there by now, as
    // Populate makes items from them.
    for (const auto& [id, count] : required)
        Populate(id, static_cast<int>(std::ceil(static_cast<float>(count) * headroom)));
}

void ItemPool::Populate(int itemId, int count)
{
    std::vector<FreeItem>& free = _free[itemId];
    free.reserve(free.size() + 2 * static_cast<std::size_t>(count));
    for (int i = 0; i < count; ++i) {
        Item& item = _templates.Get(itemId).Make<Item>(_container, &_levelRoot);
        item._id = itemId;
        // Must be read before the push_back below, so that GetItem(index) gives this very item.
        item._index = ItemCount();
        item.object().SetActive(false);
        _items.push_back(&item);
        _bus.Fire(ItemPopulatedSignal{.PopulatedItem = item});
        free.push_back({&item, neverUsed});
    }
}

Item& ItemPool::Spawn(int itemId)
{
    std::vector<FreeItem>& free = _free[itemId];
    const auto isReady = [](const FreeItem& item) { return Time::Now() >= item.FreedAt + cooldown; };
    auto found = std::ranges::find_if(free, isReady);
    if (found == free.end()) {
        Populate(itemId, growthCount);
        // Populate may have moved the list's content, so the old iterator is no longer valid. This
        // one points to the first of the three new items.
        found = free.end() - growthCount;
    }
    Item& item = *found->item;
    free.erase(found);
    item._poolInstanceId = _nextPoolInstanceId++;
    item.object().SetActive(true);
    return item;
}

void ItemPool::Despawn(Item& item)
{
    if (item._poolInstanceId == -1)
        return;
    item.OnDespawn();
    item._poolInstanceId = -1;
    // The item is in the list before the listeners hear of it and before it is hidden. The
    // cooldown keeps a Spawn in between from handing it out.
    _free[item.Id()].push_back({&item, Time::Now()});
    _bus.Fire(ItemDespawnedSignal{.DespawnedItem = item});
    item.object().SetActive(false);
    item.ResetVisuals();
}

const Item* ItemPool::FindAny(int itemId) const
{
    // Also finds items that are lying in the pool, since _items holds both kinds.
    const auto found = std::ranges::find(_items, itemId, &Item::Id);
    return found != _items.end() ? *found : nullptr;
}

} // namespace game
