/*
 * Plays a shuffle whose result is already in the level data. The game is deactivated while the
 * match items fly, and activated again after a short rest. A recoloured item is hidden for the
 * first half, while a temporary item with the old id flies in its place. SetData has to come
 * before Start, which reads both of its values.
 */
#include "mechanics/ShuffleTransaction.h"

#include "board/data/LevelData.h"
#include "board/items/Item.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/Level.h"
#include "board/transactions/TransactionPool.h"
#include "engine/Frame.h"
#include "engine/scene/Object.h"
#include "engine/scene/Transform.h"
#include "mechanics/ItemFlight.h"
#include "mechanics/ItemPool.h"

#include <optional>

namespace game {

POOLED_TRANSACTION(ShuffleTransaction, 1);

namespace {

constexpr Seconds restTime = 100ms;

} // namespace

ShuffleTransaction& ShuffleTransaction::SetData(Item* recolored, int oldItemId)
{
    _recolored = recolored;
    _oldItemId = oldItemId;
    return *this;
}

Task<> ShuffleTransaction::Start()
{
    ++_lastPlayedLevelData.VisualShuffleCount;
    _level.DeactivateGame();
    std::optional<TemporaryItem> oldLook;
    if (_recolored != nullptr) {
        oldLook.emplace(_itemPool.SpawnTemporaryItem(_oldItemId));
        // The temporary item must stand at the start of the flight before Begin is called for it.
        oldLook->SetPosition(_recolored->transform().Position());
        _recolored->object().SetActive(false);
    }
    ForEachMatchItem([&](const ItemData& itemData) {
        // Pos is already the position of the new cell, so it serves as the goal of the flight.
        ItemFlight::Begin(*itemData.item, itemData.Pos);
        if (itemData.item != _recolored)
            return;
        // Both looks fly to the same goal, so the change half way happens in one place.
        ItemFlight::Begin(**oldLook, itemData.Pos);
        // The item changes its look below the others.
        for (const Item* const item : {_recolored, &**oldLook})
            item->visualParent().Snap(SnappingType::Floor);
    });

    co_await Delay(ItemFlight::Duration / 2);
    if (_recolored != nullptr) {
        // Emptying the optional ends the temporary item's life just before the real one appears,
        // with no wait between them.
        oldLook.reset();
        _recolored->object().SetActive(true);
    }
    // The two halves add up to the flight's Duration, after which End is called for the same
    // items.
    co_await Delay(ItemFlight::Duration / 2);
    ForEachMatchItem(&ItemFlight::End);
    co_await Delay(restTime);
    _level.ActivateGame();
}

template <class Visit> void ShuffleTransaction::ForEachMatchItem(Visit visit) const
{
    for (const GridIndex& cell : _levelData.Cells())
        if (const ItemData& itemData = _levelData[cell]; itemData.Has(ItemFeatures::MatchItem))
            visit(itemData);
}

} // namespace game
