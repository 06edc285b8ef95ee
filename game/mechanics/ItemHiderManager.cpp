/*
 * Switches off the objects in the layers below a hider and marks them Static, then undoes both
 * when the hider pops. Initialize finds the hiders on the top layer and calls Hide for each;
 * HiderItemPopped is the counterpart and relies on _heldItems to know which marks to take back.
 */
#include "mechanics/ItemHiderManager.h"

#include "board/data/ItemId.h"
#include "board/items/IBoardHiderItem.h"
#include "board/items/Item.h"
#include "board/level/Level.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "mechanics/ItemSpawnerSystem.h"

namespace game {

void ItemHiderManager::Initialize()
{
    for (const GridIndex& cell : _levelData.Cells())
        if (FindHider(cell) != nullptr)
            Hide(cell.OnLayer(_levelData.TopLayer()));
}

IBoardHiderItem* ItemHiderManager::FindHider(const GridIndex& cell) const
{
    // The cast also gives null for a null item, so an empty top cell needs no test of its own.
    return dynamic_cast<IBoardHiderItem*>(_levelData[cell.OnLayer(_levelData.TopLayer())].item);
}

void ItemHiderManager::Hide(const GridIndex& hider)
{
    // Keeps items from falling into a hidden empty cell.
    if (const GridIndex cell{hider.X, hider.Y}; cell.Layer < hider.Layer && _levelData[cell].IsNull())
        _itemSpawnerSystem.SpawnTo(ItemId::StaticProxyItem, cell, SpawnSource::BoardInitialization);
    for (int layer = _levelData.BottomLayer(); layer < hider.Layer; ++layer) {
        const GridIndex cell = hider.OnLayer(layer);
        if (!_levelData[cell].IsItem())
            continue;
        _levelData[cell].item->object().SetActive(false);
        // An item that is Static by nature isn't recorded, so that revealing it doesn't set it
        // free.
        if (_levelData[cell].Has(ItemFeatures::Static))
            continue;
        _levelData.GetRef(cell).Features = _levelData[cell].Features | ItemFeatures::Static;
        _heldItems.push_back(cell);
    }
}

void ItemHiderManager::HiderItemPopped(const GridIndex& hider)
{
    for (int layer = _levelData.BottomLayer(); layer < hider.Layer; ++layer) {
        const GridIndex cell = hider.OnLayer(layer);
        if (!_levelData[cell].IsItem())
            continue;
        _levelData[cell].item->object().SetActive(true);
        if (std::erase(_heldItems, cell) > 0)
            _levelData.GetRef(cell).Features = Without(_levelData[cell].Features, ItemFeatures::Static);
    }
    // Without this the proxy would go on occupying the cell, and nothing could fall into it.
    if (const GridIndex cell{hider.X, hider.Y}; _levelData[cell].Id == ItemId::StaticProxyItem)
        _level.RemoveItemDataAndDespawn(_levelData[cell]);
    // Comes last, so that listeners find the items active and the proxy removed.
    _bus.Fire(BoardRevealedSignal{.Cell = hider});
}

} // namespace game
