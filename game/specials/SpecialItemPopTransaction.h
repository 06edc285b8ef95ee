#pragma once

#include "board/level/LevelSignals.h"
#include "board/transactions/PopTransaction.h"
#include "specials/Blast.h"

namespace game {

class EffectsManager;
class ItemPool;
class LastPlayedLevelData;
class LevelPhantomWallData;
class LevelPlacementData;
class SpecialItem;
class SpreadingItemController;
class TransactionManager;

// What explodes without an item on the board: something that lands there, or the second pop of an item that
// the enhanced mode lets pop twice.
struct Explosion {
    // The kind of item.
    int ItemId;
    GridIndex Center;
    bool IsBlue = false;
    // What the live events hear: nothing of the first pop of two, since the second speaks for both.
    int PopCount = 1;
};

// The base of the special items' pops.
class SpecialItemPopTransaction : public PopTransaction {
public:
    SpecialItemPopTransaction& SetData(SpecialItem& item, const ItemData& itemData,
                                       const PopSource& popSource);
    SpecialItemPopTransaction& SetData(const Explosion& explosion, const PopSource& popSource);

    PopShow ShowOfPoppedItems() const override { return PopShow::Burst; }

    const Explosion& explosion() const { return _explosion; }
    Vec3 Position() const;

protected:
    // Null where there is none.
    SpecialItem* item() const { return _item; }
    bool IsFirstOfTwo() const { return _explosion.PopCount == 0; }

    // Nothing falls into the cell until the owner's walls are removed. This one's own go with it.
    void AddWall(const GridIndex& cell, int ownerId) const;
    void AddWall(const GridIndex& cell) const { AddWall(cell, Id()); }
    void ShakeCamera(CameraShake shake) const;
    // The first pop of two leaves it to the second.
    void ReportPop(int itemId, int count) const;
    void Report(int itemId, int count) const;

    // Shows the blue copy that follows the item, up to its explosion, and answers that one.
    Task<Explosion> ShowCopy();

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
