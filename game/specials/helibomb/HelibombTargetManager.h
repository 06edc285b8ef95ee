#pragma once

#include "board/data/LevelData.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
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
// ones. Each target is claimed in HelibombClaims until the helibomb calls RemoveAll there. A flight may be
// sent elsewhere later: HelibombClaims::GetTarget knows where it goes now.
class HelibombTargetManager : public Initializable {
public:
    void Initialize() override;

    // Null where there is nothing to hit.
    Item* RequestTarget(const HelibombRequest& request);
    // The same, but only within one cell. Null where a hit there is worth nothing.
    Item* RequestTargetIn(const GridIndex& cell, const HelibombRequest& request);

    struct Landing {
        GridIndex Cell = GridIndex::Null;
        int Value = 0;
    };
    // The best cell for a helibomb that explodes where it lands. Claims all items that the explosion will
    // hit, in place of what the helibomb had claimed before.
    Landing RequestLanding(const HelibombRequest& request);

    // What a hit in the cell is worth to a helibomb that is far away, for the developer tools. Empty where
    // there is nothing to hit.
    std::optional<int> GetTargetValue(const GridIndex& cell) const;
    // Of two equal targets, one at least this far away is better.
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
    // The best candidates, all equally good: a goal comes before the others, then the value counts.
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
