/*
 * Turns a match into a special item. The cells are marked as merging and neighbours are hit, then
 * copies glide towards the root while the real items are popped and their cells closed. After the
 * glide the special item is spawned and the cells are opened in two steps: first for planning,
 * then, when the transaction ends, for falling.
 */
#include "board/transactions/MatchItemMergeTransaction.h"

#include "board/data/LevelPlacementData.h"
#include "board/items/MatchItemVisualRoot.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/Level.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/LevelHardLockData.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/PopSource.h"
#include "board/transactions/TransactionPool.h"
#include "engine/Frame.h"
#include "engine/scene/Transform.h"
#include "mechanics/ItemPool.h"
#include "mechanics/ItemSpawnerSystem.h"
#include "mechanics/SpreadingItemController.h"

namespace game {

POOLED_TRANSACTION(MatchItemMergeTransaction, 128);

namespace {

constexpr Seconds mergeTime = 150ms;
// The part of their way that the items go towards the cell of the new special item.
constexpr float mergeDistance = 0.8f;

} // namespace

MatchItemMergeTransaction& MatchItemMergeTransaction::SetData(const MatchInfo& match, MatchCause cause)
{
    _match = match;
    // PopItems numbers the pops in this order, and collected items leave for the goal panel by
    // that number.
    _match.SortByDistanceToRoot();
    _cause = cause;
    return *this;
}

Task<> MatchItemMergeTransaction::Start()
{
    _spreadingItemController.TrySpreadAll(_match.MatchedGrids());
    // Done before the first wait, so that the items are no longer idle during the pause of a
    // cascade.
    for (const GridIndex& cell : _match.MatchedGrids())
        _levelData.GetRef(cell).State = ItemState::Merging;
    if (_cause == MatchCause::Cascade)
        co_await Delay(32ms);
    _level.PopNearbyGrids(_match.MatchedGrids(), PopSource::OfColor(_match.MatchColor, *this),
                          &ItemData::IsBreakableByMatchItem);
    {
        // The copies have to be made before PopItems, which takes away the records that they are
        // made from. They live until this block ends, so they are gone when the special item
        // appears.
        const std::vector<TemporaryItem> copies = DrawTogether();
        PopItems();
        co_await Delay(mergeTime);
    }
    _lastPlayedLevelData.SpecialItemCreated(_match.MatchType);
    _itemSpawnerSystem.SpawnTo(_match.MatchType, _match.RootGrid, SpawnSource::Merge);
    // Only after the spawn, so that the cells stay reserved until the new item has been placed.
    FreeCells();
    // Keeps the transaction and thus its walls for another 50 ms: items may already plan a way
    // through these cells but don't fall into them yet.
    co_await Delay(50ms);
}

std::vector<TemporaryItem> MatchItemMergeTransaction::DrawTogether()
{
    const Vec2 root = _levelPlacementData.GetGridIndexPosition(_match.RootGrid);
    std::vector<TemporaryItem> copies;
    copies.reserve(_match.MatchedGrids().size());
    for (const GridIndex& cell : _match.MatchedGrids()) {
        const ItemData& itemData = _levelData[cell];
        const TemporaryItem& copy = copies.emplace_back(_itemPool.SpawnTemporaryItem(itemData.Id));
        copy.SetPosition(Vec3(itemData.Pos, 0));
        copy->visualParent().UpdateLayerAndSnap(SortingLayer::GroundParticles, SnappingType::Floor);
        if (auto* visualRoot = dynamic_cast<MatchItemVisualRoot*>(&copy->visualRoot()))
            visualRoot->PlayMergeGlow(mergeTime);
        // With the root 100 units away, a copy stops after 80 of them. The copy on the root itself
        // stays where it is.
        if (cell != _match.RootGrid)
            copy->transform().MoveTo(Vec3(itemData.Pos + (root - itemData.Pos) * mergeDistance, 0), mergeTime,
                                     Ease::InQuad);
    }
    return copies;
}

void MatchItemMergeTransaction::PopItems()
{
    int popIndex = 0;
    for (const GridIndex& cell : _match.MatchedGrids()) {
        _level.Pop(cell, PopSource(*this, popIndex++));
        _levelHardLockData.Lock(cell, LevelHardLockData::MergeLockIndex);
        // The wall belongs to this transaction's Id. FreeCells has to build it from the same Id
        // and cell, because walls are found by comparing them.
        _levelPhantomWallData.AddPhantomWall(PhantomWall::AsSingleGrid(Id(), cell));
    }
}

// Items can plan paths here again. The walls stay until the transaction ends.
void MatchItemMergeTransaction::FreeCells()
{
    for (const GridIndex& cell : _match.MatchedGrids()) {
        _levelHardLockData.Unlock(cell, LevelHardLockData::MergeLockIndex);
        _levelPhantomWallData.RemovePathBlock(PhantomWall::AsSingleGrid(Id(), cell));
    }
}

} // namespace game
