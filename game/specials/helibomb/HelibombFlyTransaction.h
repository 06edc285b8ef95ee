#pragma once

#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"
#include "specials/Blast.h"
#include "specials/helibomb/HelibombAim.h"
#include "specials/helibomb/HelibombMotion.h"

#include <string_view>
#include <vector>

namespace game {

class AudioManager;
class EffectsManager;
class ItemPool;
class LevelPhantomWallData;
class TransactionManager;

// A helibomb that takes off.
struct HelibombFlight {
    // Helibomb, or the combination that sends it off, which decides what it carries.
    int ItemId;
    Vec2 Position;
    // The direction in which it sets off: see HelibombMotion::Start.
    Vec2 Heading{0, 0};
    // Whether it is drawn in blue, like the extra helibombs that a charged item sends off.
    bool IsBlue = false;
};

// A helibomb flies to what is best to hit and hits it.
class HelibombFlyTransaction : public Transaction {
public:
    HelibombFlyTransaction& SetData(const HelibombFlight& flight);

    Task<> Start() override;
    PopShow ShowOfPoppedItems() const override { return PopShow::Burst; }

    static std::vector<std::string_view> GetEffects(int itemId);

private:
    struct Kind;
    static const Kind& KindOf(int itemId);

    Task<> Fly();
    // True when the helibomb has arrived.
    bool Move();
    void Land(const GridIndex& cell);
    template <class PopTransaction> void Explode(int itemId, const GridIndex& cell);

    AudioManager& _audioManager = inject;
    EffectsManager& _effectsManager = inject;
    ItemPool& _itemPool = inject;
    LevelPhantomWallData& _levelPhantomWallData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    SpreadingItemController& _spreadingItemController = inject;
    SignalBus& _bus = inject;
    TransactionManager& _tm = inject;

    HelibombFlight _flight;
    const Kind* _kind = nullptr;
    HelibombAim _aim;
    HelibombMotion _motion;
    Seconds _remainingTime{0};
    Blast _blast;
};

} // namespace game
