#pragma once

#include "board/items/ItemHandle.h"
#include "specials/SpecialItemPopTransaction.h"

#include <vector>

namespace game {

class AudioManager;
class BoardItemInfo;
class Discoball;
class GameplayBackgroundDarkener;
class LevelData;
class LevelInputSystem;
struct AutoMatchDisableData;
struct ZappedColorData;

// A discoball strikes all items of a colour, one after the other, and then they all pop at once.
class DiscoballPopTransaction : public SpecialItemPopTransaction {
public:
    Task<> Start() override;
    void Reset() override;

protected:
    // Called when a strike reaches the item in the cell.
    virtual void OnReached(const GridIndex& cell);
    // The ball is gone by now. The colour is None where there was nothing to strike.
    virtual Task<> PopAll(ItemColor color);
    virtual bool HasBlueLightning() const { return explosion().IsBlue; }
    // Whether the strike waits a moment for the falling item.
    virtual bool HasToLand(const ItemData& itemData) const;

    // Null where the item has been popped or covered.
    GridIndex FindCell(const ItemHandle& item) const;

    AudioManager& _audioManager = inject;
    LevelData& _levelData = inject;

private:
    Task<> Prepare(Discoball& ball);
    void Take(ItemColor color, Discoball& ball);
    Task<> StrikeAll(ItemColor color);
    Task<> Strike(Item& item);
    // Items at rest come first. Null where there is none.
    const ItemData* FindNext(ItemColor color);

    AutoMatchDisableData& _autoMatchDisableData = inject;
    BoardItemInfo& _boardItemInfo = inject;
    GameplayBackgroundDarkener& _darkener = inject;
    LevelInputSystem& _levelInputSystem = inject;
    ZappedColorData& _zappedColorData = inject;

    std::vector<ItemHandle> _targets;
    // The PoolInstanceIds that this discoball has added to AutoMatchDisableData and removes at the end.
    std::vector<int> _claimed;
};

} // namespace game
