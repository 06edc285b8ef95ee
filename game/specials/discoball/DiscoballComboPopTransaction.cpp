#include "specials/discoball/DiscoballComboPopTransaction.h"

#include "app/util/MathExtensions.h"
#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/level/Level.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/TransactionPool.h"
#include "engine/Frame.h"
#include "mechanics/ItemSpawnerSystem.h"
#include "specials/SpecialItem.h"
#include "specials/enhanced/EnhancedManager.h"

#include <map>
#include <ranges>

namespace game {

POOLED_TRANSACTION(DiscoballComboPopTransaction, 2);

void DiscoballComboPopTransaction::OnReached(const GridIndex& cell)
{
    Add(*_level.SwapItemAtGridIndex(cell, GetNextItem(), PopSource(*this), SpawnSource::Discoball).item);
}

int DiscoballComboPopTransaction::GetNextItem() const
{
    const int id = ItemId::GetDiscoballItem(_partner);
    const bool isOdd = Targets().size() % 2 == 1;
    return id == ItemId::SingleAxisRocketVertical && isOdd ? ItemId::SingleAxisRocketHorizontal : id;
}

void DiscoballComboPopTransaction::Add(Item& item)
{
    AddTarget(item);
    item.visualParent().UpdateLayerAndSnap(SortingLayer::L2Particles, SnappingType::Floor);
    if (!_enhancedManager.IsActive())
        return;
    auto& specialItem = static_cast<SpecialItem&>(item);
    specialItem.ActivateEnhanced();
    specialItem.AddEnhancedZappedEffect();
}

Task<> DiscoballComboPopTransaction::PopAll(ItemColor)
{
    const GridIndex center = explosion().Center;
    Add(*_itemSpawnerSystem.SpawnTo(GetNextItem(), center, SpawnSource::Discoball).item);
    // It gets light again.
    co_await Delay(170ms);

    struct Created {
        Target target;
        GridIndex Cell;
    };
    // By distance, and as they were made.
    std::multimap<int, Created> created;
    for (const Target& target : Targets())
        if (const GridIndex cell = FindCell(target); !cell.IsNull())
            created.insert({
                GetChebyshevDistance(cell, center), {target, cell}
            });

    const Seconds interval = _partner == ItemId::TNT ? 25ms : 50ms;
    for (const Created& next : created | std::views::values) {
        const bool isThere = !FindCell(next.target).IsNull();
        if (isThere)
            _level.Pop(next.Cell, PopSource(*this));
        // They also pop each other. Then their cells fill again.
        for (const Created& item : created | std::views::values)
            if (FindCell(item.target).IsNull())
                _levelPhantomWallData.RemovePhantomWall(PhantomWall::AsSingleGrid(Id(), item.Cell));
        if (isThere)
            co_await Delay(interval);
    }
}

} // namespace game
