/*
 * Fills the board at the start and refills it from above during the game loop. An item from a
 * spawner first waits in the spawner's slot of NewlySpawnedItems and belongs to no cell, while
 * SpawnTo writes an item into its cell at once. Both ways take the item from the pool in Spawn and
 * announce it in Tell.
 */
#include "mechanics/ItemSpawnerSystem.h"

#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/data/LevelParseData.h"
#include "board/data/LevelPlacementData.h"
#include "board/data/LevelSpawnData.h"
#include "board/items/IMultiGrid.h"
#include "board/items/Item.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/LevelSignals.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/ItemEventTransaction.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/TransactionManager.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "engine/scene/Transform.h"
#include "mechanics/InitialBoard.h"
#include "mechanics/ItemPool.h"
#include "mechanics/LevelMoveData.h"
#include "mechanics/SpawnLottery.h"

#include <algorithm>

namespace game {

Task<> ItemSpawnerSystem::Initialize(const LevelParseData& level)
{
    // Kept as a pointer for SpawnTo, which needs it for items of several cells, so the level data
    // must outlive its use here.
    _level = &level;
    _lottery.Initialize(level);
    // Has to be finished before the first SpawnTo, since the pool can only make items whose
    // templates are loaded.
    co_await _itemPool.Load(level.FindRequiredItems());
    for (const InitialBoard::Decision& placed : InitialBoard::FindPlaced(level))
        SpawnTo(placed.Item.ItemId, placed.Cell, SpawnSource::BoardInitialization, placed.Item.Attributes);
    for (const InitialBoard::Decision& drawn : _initialBoard.Draw(level))
        SpawnTo(drawn.Item.ItemId, drawn.Cell, SpawnSource::BoardInitialization, drawn.Item.Attributes);
}

void ItemSpawnerSystem::OnLoop()
{
    for (std::size_t i = 0; i < _levelSpawnData.Spawners().size(); ++i) {
        const SpawnerData& spawner = _levelSpawnData.Spawners()[i];
        ItemData& newItem = _levelSpawnData.NewlySpawnedItems[i];
        // A spawner has at most one item waiting. Until its slot is emptied, no other is made for
        // it.
        if (!newItem.IsItem() && IsSpawnable(spawner.ControlGrid))
            newItem = SpawnFrom(spawner);
    }
}

// Whether the cell is empty or about to be.
bool ItemSpawnerSystem::IsSpawnable(const GridIndex& controlGrid) const
{
    if (_levelPhantomWallData.IsInAnyPhantomWall(controlGrid))
        return false;
    const ItemData& itemData = _levelData[controlGrid];
    // A falling item that has another cell as its target is about to leave; one whose target is
    // this cell will stay and blocks the spawner.
    return itemData.IsNull() || (itemData.State == ItemState::Dropping &&
                                 _levelMoveData.MoveData[controlGrid].Path.Target() != controlGrid);
}

ItemData ItemSpawnerSystem::SpawnFrom(const SpawnerData& spawner)
{
    std::optional<SpawnItem> queued = _levelSpawnData.TakeNextQueueItem(spawner.ControlGrid.X);
    // A queue entry may name a group instead of an item. Then the lottery draws from that group
    // alone, not from the spawner's own groups.
    if (queued && ItemId::IsGroup(queued->ItemId))
        queued = _lottery.Draw({&queued->ItemId, 1});
    ItemData itemData = Spawn(queued ? *queued : _lottery.Draw(spawner.TargetGroupIds));

    itemData.Pos = spawner.SpawnPosition;
    if (const ItemData& below = _levelData[spawner.ControlGrid]; below.IsItem())
        itemData.Pos.y = std::max(itemData.Pos.y, below.Pos.y + 1);
    itemData.item->transform().SetPosition(Vec3(itemData.Pos, 0));
    itemData.item->visualParent().SetOrder(spawner.ControlGrid);
    // Hidden until it enters the board.
    itemData.item->object().SetActive(false);
    // Null, because the item has no cell yet.
    Tell(itemData, GridIndex::Null, SpawnSource::Spawner);
    return itemData;
}

ItemData ItemSpawnerSystem::SpawnTo(int itemId, const GridIndex& cell, SpawnSource spawnSource,
                                    const SpawnAttributes& attributes)
{
    ItemData itemData = Spawn({itemId, attributes});
    itemData.Pos = _levelPlacementData.GetGridIndexPosition(cell);
    itemData.gridIndex = cell;
    itemData.item->transform().SetPosition(Vec3(itemData.Pos, 0));
    itemData.item->visualParent().SetOrder(cell);
    // Comes before Tell, so that OnSpawn and the listeners of the signal find the item on the
    // board already.
    _levelData.SetItem(cell, itemData);
    Tell(itemData, cell, spawnSource);
    itemData.item->OnBecameFullyVisible();

    if (auto* multiGrid = dynamic_cast<IMultiGrid*>(itemData.item)) {
        multiGrid->SetProxyGrids(cell, *_level);
        multiGrid->SpawnProxies(_levelPlacementData, _levelData);
        multiGrid->SetVisual();
    }
    // Items of the first board stay where they are. Others may be collected as soon as they
    // appear, but only after the running game loop.
    if (spawnSource != SpawnSource::BoardInitialization)
        if (Transaction* const collect = itemData.item->CreateSpawnCollectTransaction(itemData))
            _tm.AddPostGameLoopTransaction(*collect);
    return itemData;
}

ItemData ItemSpawnerSystem::Spawn(const SpawnItem& item)
{
    Item& spawned = _itemPool.Spawn(item.ItemId);
    // Applied before the record is made, so that ItemData::Of sees the item as the attributes
    // leave it.
    spawned.ApplySpawnAttributes(item.Attributes);
    return ItemData::Of(spawned);
}

void ItemSpawnerSystem::Tell(const ItemData& itemData, const GridIndex& cell, SpawnSource spawnSource)
{
    // An item from a spawner may still move in this game loop, so its OnSpawn is called after it.
    if (spawnSource == SpawnSource::Spawner)
        TellAfterGameLoop(_tm, *itemData.item, [](Item& spawned) { spawned.OnSpawn(SpawnSource::Spawner); });
    else
        itemData.item->OnSpawn(spawnSource);
    // Sent at once in both cases, so for an item from a spawner the listeners hear of it before
    // its OnSpawn runs.
    _bus.Fire(
        ItemSpawnedSignal{.SpawnedItem = *itemData.item, .SpawnedIndex = cell, .spawnSource = spawnSource});
    _lastPlayedLevelData.ItemSpawned(itemData.Id);
    // The counterpart of ItemSpawned above: whichever way the item goes, popped or despawned, its
    // leaving is reported too.
    itemData.item->AddOnPoppedOrDespawnedCallback(
        this, [this](const Item& item, int) { _lastPlayedLevelData.ItemLeftBoard(item.Id()); });
}

} // namespace game
