/*
 * Works out for each layer of a piece which neighbours it joins, and hands the sides and corners
 * found to ShowTile. Spawned pieces only get a hit callback here; their first pictures come from
 * GenerateVisuals or UpdateAround. Hits, despawns and uncovered cells then lead to UpdateAround.
 * No result is kept: each update reads the board anew, so it has to run after the board, the
 * health or the active state has changed.
 */
#include "obstacles/tileable/TileableItemVisualManager.h"

#include "board/data/LevelData.h"
#include "board/items/Item.h"
#include "board/level/LevelSignals.h"
#include "board/sorting/VisualParent.h"
#include "engine/Log.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "obstacles/tileable/ITileableItem.h"

namespace game {

void TileableItemVisualManager::Initialize()
{
    _bus.Subscribe(this, &TileableItemVisualManager::OnItemSpawned);
    _bus.Subscribe(this, &TileableItemVisualManager::OnItemDespawned);
    _bus.Subscribe(this, &TileableItemVisualManager::OnBoardRevealed);
}

void TileableItemVisualManager::GenerateVisuals()
{
    for (int layer = _levelData.BottomLayer(); layer <= _levelData.TopLayer(); ++layer)
        for (const GridIndex& cell : _levelData.Cells())
            Update(cell.OnLayer(layer));
}

void TileableItemVisualManager::UpdateAround(const GridIndex& cell)
{
    // All nine cells, since a change here can also alter a corner of a diagonal neighbour. For a
    // piece at {0, 0} this begins at {-1, -1}, so the board is asked for cells beyond its edge
    // too.
    for (int y = cell.Y - 1; y <= cell.Y + 1; ++y)
        for (int x = cell.X - 1; x <= cell.X + 1; ++x)
            Update({x, y, cell.Layer});
}

void TileableItemVisualManager::OnItemSpawned(const ItemSpawnedSignal& signal)
{
    Item& item = signal.SpawnedItem;
    if (dynamic_cast<ITileableItem*>(&item) == nullptr)
        return;
    if (!Has(item.Features(), ItemFeatures::Static))
        Log::E("Currently, updating tileable item's visual with non-static items not supported.");
    // The cell is captured by value when the item spawns, so the callback is right only while the
    // item stays there. That is why an item without Static is reported above.
    item.AddOnHitCallback(this, [this, cell = signal.SpawnedIndex](Item&, int) { UpdateAround(cell); });
}

void TileableItemVisualManager::OnItemDespawned(const ItemDespawnedSignal& signal)
{
    if (dynamic_cast<ITileableItem*>(&signal.DespawnedItem) != nullptr)
        UpdateAround(signal.DespawnedItem.visualParent().Cell());
}

void TileableItemVisualManager::OnBoardRevealed(const BoardRevealedSignal& signal)
{
    // Only the layers below the uncovered cell: when a cover on layer 1 goes, the pieces on layer
    // 0 are drawn again.
    for (int layer = _levelData.BottomLayer(); layer < signal.Cell.Layer; ++layer)
        UpdateAround(signal.Cell.OnLayer(layer));
}

void TileableItemVisualManager::Update(const GridIndex& cell)
{
    ITileableItem* const piece = Find(cell);
    if (piece == nullptr)
        return;
    for (int layer = 0; layer < piece->TileableLayerCount(); ++layer) {
        const TileableSides sides = FindSides(*piece, layer, cell);
        piece->ShowTile(layer, sides, FindCorners(*piece, layer, cell, sides));
    }
}

ITileableItem* TileableItemVisualManager::Find(const GridIndex& cell) const
{
    // The cast gives null for an empty cell as well as for an item that isn't tileable. Hidden
    // pieces are still found.
    return dynamic_cast<ITileableItem*>(_levelData[cell].item);
}

// Hidden items are inactive, and no piece joins them.
bool TileableItemVisualManager::Joins(const ITileableItem& piece, int layer, const GridIndex& other) const
{
    const Item* const item = _levelData[other].item;
    // Only `piece` is asked, so one piece may join another that doesn't join it.
    return item != nullptr && item->object().IsActive() && piece.IsTileable(layer, *item);
}

TileableSides TileableItemVisualManager::FindSides(const ITileableItem& piece, int layer,
                                                   const GridIndex& cell) const
{
    using enum TileableSides;
    const auto side = [&](const GridIndex& other, TileableSides flag) {
        return Joins(piece, layer, other) ? flag : None;
    };
    return side(cell.Top(), Top) | side(cell.Right(), Right) | side(cell.Bottom(), Bottom) |
           side(cell.Left(), Left);
}

TileableCorners TileableItemVisualManager::FindCorners(const ITileableItem& piece, int layer,
                                                       const GridIndex& cell, TileableSides sides) const
{
    using enum TileableCorners;
    TileableCorners corners = None;
    const auto addInside = [&](TileableSides around, const GridIndex& across, TileableCorners corner) {
        // Both sides have to be joined: in a straight line no inside corner appears, although the
        // diagonal cells are empty.
        if (Has(sides, around) && !Joins(piece, layer, across))
            corners = corners | corner;
    };
    addInside(TileableSides::TopRight, cell.TopRight(), InsideTopRight);
    addInside(TileableSides::BottomRight, cell.BottomRight(), InsideBottomRight);
    addInside(TileableSides::BottomLeft, cell.BottomLeft(), InsideBottomLeft);
    addInside(TileableSides::TopLeft, cell.TopLeft(), InsideTopLeft);

    // With the cell above joined, the piece already reaches the upper ones by way of it, so no
    // bridge is needed.
    if (Has(sides, TileableSides::Top))
        return corners;
    if (Touches(piece, layer, cell.TopRight()))
        corners = corners | MergedTopRight;
    if (Touches(piece, layer, cell.TopLeft()))
        corners = corners | MergedTopLeft;
    return corners;
}

// Whether the piece and `upper` touch only at their corner. The caller has checked the cell above the piece;
// this checks the one below `upper`.
bool TileableItemVisualManager::Touches(const ITileableItem& piece, int layer, const GridIndex& upper) const
{
    const ITileableItem* const other = Find(upper);
    // The layer count is checked first, so that `other` is never asked about a layer it lacks. For
    // a piece at {1, 1} and `upper` at {2, 0}, the last check looks at {2, 1}.
    return other != nullptr && layer < other->TileableLayerCount() && Joins(piece, layer, upper) &&
           !Joins(*other, layer, upper.Bottom());
}

} // namespace game
