#pragma once

#include "board/transactions/Transaction.h"
#include "engine/Inject.h"
#include "mechanics/PossibleMatchData.h"

#include <vector>

namespace game {

class GameplayTutorialManager;
class HintSystem;
class Item;
class LevelData;
class LevelPlacementData;
class PointingHand;
class PopupManager;
class SortingSnapController;

// Lets the items of a move pulse, and the one that the player could swipe lean where it would go.
class HintAnimationTransaction : public Transaction {
public:
    HintAnimationTransaction& SetData(const PossibleMatch& move);

    Task<> Start() override;
    bool IsLevelSettleBreaker() const override { return false; }

private:
    struct HintedItem {
        Item* item;
        int PoolInstanceId;
        GridIndex Cell;
    };

    void Add(const GridIndex& cell);
    void Rest(const HintedItem& hinted) const;
    // Null where the player knows how to swipe.
    PointingHand* MakeHand() const;

    Container& _container = inject;
    GameplayTutorialManager* _tutorialManager = inject;
    HintSystem& _hintSystem = inject;
    LevelData& _levelData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    // Where there is a tutorial manager.
    PopupManager* _popupManager = inject;
    SortingSnapController& _snaps = inject;

    PossibleMatch _move;
    std::vector<HintedItem> _items;
};

} // namespace game
