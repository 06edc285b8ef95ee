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
// Where there is no item, as where a chilibomb lands, the explosion is started:
//     _tm.AddAndStart(_tm.CreateTransaction<TNTPopTransaction>().SetData(
//         {.ItemId = ItemId::Chilibomb, .Center = cell}, PopSource(*this)));
//
// Whoever counts exploded special items subscribes to GameplayLiveopsEventSignal. What hits cells without
// being an explosion, like a blade that flies over them, has a Blast of its own.
class SpecialItemPopTransaction : public PopTransaction {
public:
    SpecialItemPopTransaction& SetData(SpecialItem& item, const ItemData& itemData,
                                       const PopSource& popSource);
    SpecialItemPopTransaction& SetData(const Explosion& explosion, const PopSource& popSource);

    PopShow ShowOfPoppedItems() const override { return PopShow::Burst; }

    const Explosion& explosion() const { return _explosion; }
    Vec3 Position() const;

protected:
    // As how many special items of which kind it counts for the live events.
    struct Worth {
        int ItemId;
        int Count;
    };
    // Shakes the camera, tells the live events and the level's statistics, and hits what lies in its own
    // cell. What it hits there, its Blast and those that continue it leave alone later.
    void GoOff(std::optional<CameraShake> shake, std::initializer_list<Worth> worth);
    virtual void HitOwnCell();
    // When the enhanced mode has charged the item.
    virtual Explosion::Turn ChargedTurn() const { return Explosion::Turn::First; }

    // Null where there is none.
    SpecialItem* item() const { return _item; }
    bool IsFirstOfTwo() const { return _explosion.turn == Explosion::Turn::First; }
    // Shows the blue copy that follows the item, up to its explosion, and answers that one.
    Task<Explosion> ShowCopy();

    // Nothing falls into the cell until the owner's walls are removed. This one's own go with it.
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
