#pragma once

#include "board/level/LevelSignals.h"
#include "board/transactions/PopTransaction.h"
#include "specials/Blast.h"
#include "specials/Explosion.h"

#include <initializer_list>
#include <optional>

namespace game {

class EffectsManager;
class ItemPool;
class LastPlayedLevelData;
class LevelPhantomWallData;
class LevelPlacementData;
class SpecialItem;
class SpreadingItemController;
class TransactionManager;

// The one way in which special items explode, whoever causes it. Each kind of explosion derives from it and
// calls GoOff at its moment, which does all that they have in common.
//
// An item of the board explodes when it is popped, like any other: `_level.Pop(cell, PopSource(*this));`. The
// enhanced mode has it explode twice after `item.ActivateEnhanced();`.
//
// Without an item, as where a chilibomb lands, start the explosion like this:
//     _tm.AddAndStart(_tm.CreateTransaction<TNTPopTransaction>().SetData(
//         {.ItemId = ItemId::Chilibomb, .Center = cell}, PopSource(*this)));
//
// To count exploded special items, subscribe to GameplayLiveopsEventSignal. Hits without an explosion, like
// those of a blade that flies over the cells, need a Blast of their own.
class SpecialItemPopTransaction : public PopTransaction {
public:
    SpecialItemPopTransaction& SetData(SpecialItem& item, const ItemData& itemData,
                                       const PopSource& popSource);
    SpecialItemPopTransaction& SetData(const Explosion& explosion, const PopSource& popSource);

    PopShow ShowOfPoppedItems() const override { return PopShow::Burst; }

    const Explosion& explosion() const { return _explosion; }
    Vec3 Position() const;

protected:
    // The live events count the explosion as this many special items of this kind.
    struct Worth {
        int ItemId;
        int Count;
    };
    // Shakes the camera, tells the live events and the level's statistics, and hits what lies in its own
    // cell. What it hits there, its Blast and those that continue it leave alone later.
    void GoOff(std::optional<CameraShake> shake, std::initializer_list<Worth> worth);
    virtual void HitOwnCell();
    // Tells the live events. The player sees the count at the position.
    virtual void Report(int itemId, int count);
    void ReportAt(const Vec3& position, int itemId, int count);
    // The Turn of the explosion where the enhanced mode has charged the item.
    virtual Explosion::Turn ChargedTurn() const { return Explosion::Turn::First; }

    // Null where the explosion has no item on the board.
    SpecialItem* item() const { return _item; }
    bool IsFirstOfTwo() const { return _explosion.turn == Explosion::Turn::First; }
    // Plays the blue copy of the item up to its explosion, and returns that second explosion.
    Task<Explosion> ShowCopy();

    // Nothing falls into the cell until the owner's walls are removed. Without an ownerId they go when this
    // transaction ends.
    void AddWall(const GridIndex& cell, int ownerId) const;
    void AddWall(const GridIndex& cell) const { AddWall(cell, Id()); }

    EffectsManager& _effectsManager = inject;
    ItemPool& _itemPool = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    LevelPhantomWallData& _levelPhantomWallData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    SignalBus& _bus = inject;
    SpreadingItemController& _spreadingItemController = inject;
    TransactionManager& _tm = inject;

    Blast _blast;

private:
    SpecialItem* _item = nullptr;
    Explosion _explosion;
};

} // namespace game
