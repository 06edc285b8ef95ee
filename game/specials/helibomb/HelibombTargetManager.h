#pragma once

#include "board/data/LevelData.h"
#include "engine/Hooks.h"
#include "engine/Inject.h"
#include "specials/helibomb/HelibombRequest.h"

#include <vector>

namespace game {

class EnhancedManager;
class HelibombClaims;
class HelibombValues;
class LevelPlacementData;
struct ItemEnteredGridSignal;

// An item on the board has become worth more to helibombs.
struct ItemGainedHelibombValueSignal {
    Item& GainingItem;
};

// Tells helibombs where to fly: goals come first, then what is worth most, and chance decides between equal
// ones. It claims what it answers in HelibombClaims, where helibombs give it back. It may send a flight
// elsewhere later: its target is what it has claimed.
class HelibombTargetManager : public Initializable {
public:
    void Initialize() override;

    // Null where there is nothing to hit.
    Item* RequestTarget(const HelibombRequest& request);
    // The same within one cell, if that is worth anything.
    Item* RequestTargetIn(const GridIndex& cell, const HelibombRequest& request);

    struct Landing {
        GridIndex Cell = GridIndex::Null;
        int Value = 0;
    };
    // For one that explodes where it lands. It claims all that it will hit, in place of what it claimed
    // before.
    Landing RequestLanding(const HelibombRequest& request);

    // What a helibomb from afar would see in the cell. Nothing where it has nothing to hit.
    std::optional<int> GetTargetValue(const GridIndex& cell) const;
    // Of two equal targets, one that isn't as near as this is better.
    static constexpr float NearDistance = 4.5f;

private:
    struct Candidate {
        ItemData itemData;
        bool IsGoal = false;
        int Value = 0;
    };

    void OnItemEnteredGrid(const ItemEnteredGridSignal& signal);
    void OnItemGainedHelibombValue(const ItemGainedHelibombValueSignal& signal);
    // The flight whose target is worth least goes to the item, if that one is worth more.
    void Redirect(Item& item);

    bool CanBeHit(const ItemData& itemData) const;
    // Those that are worth most.
    std::vector<Candidate> FindBest(const HelibombRequest& request, const PopPredicate& filter) const;
    Candidate Judge(const ItemData& itemData, const HelibombRequest& request) const;
    const Candidate& ChooseForBlast(std::vector<Candidate>& best, HelibombType type) const;

    HelibombClaims& _claims = inject;
    HelibombValues& _values = inject;
    EnhancedManager& _enhancedManager = inject;
    LevelData& _levelData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    SignalBus& _bus = inject;
};

} // namespace game
