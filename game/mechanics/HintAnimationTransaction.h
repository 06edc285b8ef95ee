#pragma once

#include "board/items/ItemHandle.h"
#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"
#include "mechanics/PossibleMatchData.h"

#include <vector>

namespace game {

class GameplayTutorialManager;
class HintSystem;
class LevelData;
class LevelPlacementData;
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
        ItemHandle item;
        GridIndex Cell;
    };

    void Add(const GridIndex& cell);
    void Rest(const HintedItem& hinted) const;
    // In the first levels a hand shows the swipe, twice.
    Task<> ShowHand(Cancellation cancellation) const;

    Container& _container = inject;
    GameplayTutorialManager* _tutorialManager = inject;
    HintSystem& _hintSystem = inject;
    LevelData& _levelData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    // Null only where there is no tutorial manager.
    PopupManager* _popupManager = inject;
    SortingSnapController& _snaps = inject;

    PossibleMatch _move;
    std::vector<HintedItem> _items;
};

} // namespace game
