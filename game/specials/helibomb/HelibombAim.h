#pragma once

#include "engine/Inject.h"
#include "specials/helibomb/HelibombTargetManager.h"

namespace game {

class HelibombClaims;

// Where a helibomb in flight is going: to an item, or to a cell if it carries something that explodes.
class HelibombAim {
public:
    void Begin(const HelibombRequest& request);
    // Each frame, with where it is and how far it has come. True where it turns to something else now.
    [[nodiscard]] bool Follow(Vec2 position, float distance);
    // When it arrives. False where it goes on to a better place.
    [[nodiscard]] bool Confirm();
    void End();

    Vec2 Target() const { return _target; }
    // It slows down until it knows where to.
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
