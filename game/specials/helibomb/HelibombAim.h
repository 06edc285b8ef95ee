#pragma once

#include "engine/container/Inject.h"
#include "specials/helibomb/HelibombTargetManager.h"

namespace game {

class HelibombClaims;

// The target of a helibomb in flight: an item, or a cell if it carries something that explodes.
class HelibombAim {
public:
    void Begin(const HelibombRequest& request);
    // Call it each frame, with the place of the helibomb and the distance that it has flown. True where it no
    // longer flies to the same item.
    [[nodiscard]] bool Follow(Vec2 position, float distance);
    // Call it when the helibomb arrives. False where its target isn't worth enough any more and it flies on
    // to another one.
    [[nodiscard]] bool Confirm();
    void End();

    Vec2 Target() const { return _target; }
    // True for a short while in which the helibomb has no item to fly to: it flies slowly and looks for one.
    bool IsSearching() const;

private:
    bool IsCarrier() const { return _request.Type != HelibombType::Default; }
    void LookForCell();
    void LookForItem();
    bool IsUsedUp(const Item& item) const;
    void SetCell(const GridIndex& cell);

    HelibombClaims& _claims = inject;
    HelibombTargetManager& _targetManager = inject;
    HelibombValues& _values = inject;
    LevelPlacementData& _levelPlacementData = inject;

    HelibombRequest _request;
    Vec2 _target{0, 0};

    // Null while there is none worth hitting.
    Item* _item = nullptr;
    Seconds _timeWithoutItem{0};
    Seconds _untilSearch{0};

    int _landingValue = 0;
    float _lastCheck = 0;
};

} // namespace game
