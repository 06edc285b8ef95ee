#include "mechanics/ShuffleTransaction.h"

#include "board/data/LevelData.h"
#include "board/items/Item.h"
#include "board/items/LastPlayedLevelData.h"
#include "board/level/Level.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/TransactionPool.h"
#include "engine/Frame.h"
#include "engine/Object.h"
#include "engine/Transform.h"
#include "mechanics/ItemPool.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <optional>

namespace game {

POOLED_TRANSACTION(ShuffleTransaction, 1);

namespace {

constexpr Seconds flightTime = 750ms;
constexpr Seconds restTime = 100ms;

void Fly(const Item& item, Vec2 target)
{
    item.visualParent().UpdateLayerAndSnap(SortingLayer::GroundParticles, SnappingType::Ceiling);
    // Short flights swing out more than long ones.
    constexpr float longestFlight = 14.2126f;
    Transform& transform = item.transform();
    const float share = std::min(glm::distance(Vec2(transform.Position()), target) / longestFlight, 1.0f);
    transform.MoveTo(Vec3(target, 0), flightTime, Ease::InOutBack(1.35f - 1.05f * share));
}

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
        oldLook->SetPosition(_recolored->transform().Position());
        _recolored->object().SetActive(false);
    }
    ForEachMatchItem([&](const ItemData& itemData) {
        Fly(*itemData.item, itemData.Pos);
        if (itemData.item == _recolored)
            Fly(**oldLook, itemData.Pos);
    });

    co_await Delay(flightTime / 2);
    if (_recolored != nullptr) {
        oldLook.reset();
        _recolored->object().SetActive(true);
    }
    co_await Delay(flightTime / 2);
    ForEachMatchItem([](const ItemData& itemData) {
        itemData.item->visualParent().ResetSorting();
        itemData.item->visualParent().SetOrder(itemData.gridIndex);
    });
    co_await Delay(restTime);
    _level.ActivateGame();
}

template <class Visit> void ShuffleTransaction::ForEachMatchItem(Visit visit) const
{
    for (int x = 0; x < _levelData.Width(); ++x)
        for (int y = 0; y < _levelData.Height(); ++y)
            if (const ItemData& itemData = _levelData[{x, y}]; itemData.Has(ItemFeatures::MatchItem))
                visit(itemData);
}

} // namespace game
