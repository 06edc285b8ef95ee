/*
 * Pops a discoball that was combined with another special item. Each cell that is reached gets a
 * new special item, and Add keeps a handle to it in _created. PopAll adds a last one in the
 * centre, then pops them all from the centre outwards. SetPartner has to come before Start, since
 * both the count and the kind of item depend on _partner.
 */
#include "specials/discoball/DiscoballComboPopTransaction.h"

#include "app/util/MathExtensions.h"
#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/Level.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/TransactionPool.h"
#include "engine/Frame.h"
#include "mechanics/ItemSpawnerSystem.h"
#include "mechanics/SpreadingItemController.h"
#include "specials/SpecialItem.h"
#include "specials/enhanced/EnhancedManager.h"

#include <map>
#include <ranges>

namespace game {

POOLED_TRANSACTION(DiscoballComboPopTransaction, 2);

Task<> DiscoballComboPopTransaction::Start()
{
    // No item stands for this combination, so Level::Pop doesn't count it.
    const int combo = ItemId::GetCombo(ItemId::Discoball, _partner);
    _lastPlayedLevelData.ItemPopped(combo);
    if (_enhancedManager.IsActive())
        _lastPlayedLevelData.EnhancedSpecialItemPopped(combo);
    co_await DiscoballPopTransaction::Start();
}

void DiscoballComboPopTransaction::Reset()
{
    DiscoballPopTransaction::Reset();
    // The transaction is pooled, and leftover handles would be popped again and upset the
    // alternation in GetNextItem.
    _created.clear();
}

void DiscoballComboPopTransaction::OnReached(const GridIndex& cell)
{
    Add(_level.SwapItemAtGridIndex(cell, GetNextItem(), PopSource(*this), SpawnSource::Discoball));
}

int DiscoballComboPopTransaction::GetNextItem() const
{
    const int id = ItemId::GetDiscoballItem(_partner);
    // Rockets alternate by the number already made: the first (size 0) is vertical, the second
    // (size 1) horizontal. This relies on Add being called for every item made.
    const bool isOdd = _created.size() % 2 == 1;
    return id == ItemId::SingleAxisRocketVertical && isOdd ? ItemId::SingleAxisRocketHorizontal : id;
}

void DiscoballComboPopTransaction::Add(const ItemData& created)
{
    auto& item = static_cast<SpecialItem&>(*created.item);
    _created.emplace_back(item);
    item.visualParent().UpdateLayerAndSnap(SortingLayer::L2Particles, SnappingType::Floor);
    if (_enhancedManager.IsActive()) {
        item.ActivateEnhanced();
        item.AddEnhancedZappedEffect();
    }
}

bool DiscoballComboPopTransaction::HasBlueLightning() const
{
    return _enhancedManager.IsActive();
}

Task<> DiscoballComboPopTransaction::PopAll(ItemColor color)
{
    const GridIndex center = explosion().Center;
    // At distance 0, this one comes first in the order below.
    Add(_itemSpawnerSystem.SpawnTo(GetNextItem(), center, SpawnSource::Discoball));
    // The board gets light again first. Without a colour, the only item goes off as soon as it can.
    if (color != ItemColor::None)
        co_await Delay(150ms);
    else
        co_await Until([made = _created.back()] { return !made || made->CanBeHit({}, {}); });

    // The cell is remembered, because an item that is gone can no longer be found, yet its wall
    // still has to be removed.
    struct Waiting {
        ItemHandle item;
        GridIndex Cell;
    };
    // By distance from the centre; at the same distance, in the order in which they were made.
    std::multimap<int, Waiting> all;
    for (const ItemHandle& item : _created)
        if (const GridIndex cell = FindCell(item); !cell.IsNull())
            all.insert({
                GetChebyshevDistance(cell, center), {item, cell}
            });

    const Seconds interval = _partner == ItemId::TNT ? 25ms : 50ms;
    for (const Waiting& next : all | std::views::values) {
        // Looked up again, since an earlier pop may have taken this item during the delays.
        const bool isThere = !FindCell(next.item).IsNull();
        if (isThere) {
            _spreadingItemController.TrySpreadFromTransaction(*this, next.Cell);
            _level.Pop(next.Cell, PopSource(*this));
        }
        // The items also pop each other. The cells of all that are gone may fill again.
        for (const Waiting& other : all | std::views::values)
            if (FindCell(other.item).IsNull())
                _levelPhantomWallData.RemovePhantomWall(PhantomWall::AsSingleGrid(Id(), other.Cell));
        // Items that are already gone cost no time, so the next one left follows without a gap.
        if (isThere)
            co_await Delay(interval);
    }
}

} // namespace game
