#pragma once

#include "economy/InventorySignals.h"
#include "meta/map/tiles/TileView.h"

namespace game {

class LockedTileViewIdleAnimationManager;
class PlayerInventoryModel;

// The price of a tile, green as soon as the player has the money.
class LockedTileView : public TileView {
public:
    void Initialize(const TileData& tile) override;

    // Where a hand can point to the price without covering the number.
    Vec3 PointingPlace() const;

    bool CanUnlock() const;
    // Stops updating the price, so that paying for the tile doesn't change its look.
    void UnsubscribeVisualUpdateSignal();

private:
    void UpdateVisual();
    void OnMoneyChanged(const MoneyChangedSignal& signal);

    LockedTileViewIdleAnimationManager& _idleAnimationManager = inject;
    PlayerInventoryModel& _inventory = inject;
    SignalBus& _bus = inject;

    struct Look {
        Sprite* Background = field("background");
        Sprite* Icon = field("icon");
        Color Text = field("text", White);
        Color Outline = field("outline", Black);
    };
    // Without enough money, and with it.
    std::vector<Look> _looks = field("looks");
    SpriteRenderer& _icon = field("icon");
    WorldLabel& _cost = field("cost");
};

} // namespace game
