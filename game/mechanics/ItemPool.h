#pragma once

#include "board/items/Item.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"

#include <map>
#include <memory>
#include <unordered_map>
#include <vector>

namespace game {

class IItemTemplates;
class ItemPool;

// An item that is shown but isn't on the board; it goes back to the pool when this object ends.
class TemporaryItem {
public:
    TemporaryItem(ItemPool& pool, Item& item) : _pool(&pool), _item(&item) {}
    ~TemporaryItem();
    TemporaryItem(TemporaryItem&& other) noexcept
        : _pool(other._pool), _item(std::exchange(other._item, nullptr))
    {
    }
    TemporaryItem& operator=(TemporaryItem&&) = delete;

    Item& operator*() const { return *_item; }
    Item* operator->() const { return _item; }
    void SetPosition(const Vec3& position) const;

private:
    ItemPool* _pool;
    Item* _item;
};

// All items of the level, made before it starts. They are used again and again but never freed, so an Item*
// stays good for the whole level, though not for the same use.
class ItemPool {
public:
    // Makes the items of a level; `required` says how many it needs of each item id.
    Task<> Load(std::map<int, int> required);

    // Takes an item out of the pool without putting it on the board: for that, call
    // ItemSpawnerSystem::SpawnTo.
    Item& Spawn(int itemId);
    // Does nothing where the item is in the pool already.
    void Despawn(Item& item);
    TemporaryItem SpawnTemporaryItem(int itemId) { return {*this, Spawn(itemId)}; }

    // A number that no item gets as its PoolInstanceId. Helibombs in flight and chilibombs claim their
    // targets with it.
    int ReservePoolInstanceId() { return _nextPoolInstanceId++; }

    Item& GetItem(int index) const { return *_items[static_cast<std::size_t>(index)]; }
    int ItemCount() const { return static_cast<int>(_items.size()); }
    // Any item of that kind, to ask what all of them need; null where the level has none.
    const Item* FindAny(int itemId) const;

private:
    struct FreeItem {
        Item* item;
        Seconds FreedAt;
    };

    void Populate(int itemId, int count);

    Container& _container = inject;
    IItemTemplates& _templates = inject;
    SignalBus& _bus = inject;
    Transform& _levelRoot = inject;

    std::vector<Item*> _items;
    // By item id, in the order in which they became free.
    std::unordered_map<int, std::vector<FreeItem>> _free;
    int _nextPoolInstanceId = 0;
};

} // namespace game
