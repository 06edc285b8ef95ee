#pragma once

#include "board/transactions/Transaction.h"
#include "engine/Inject.h"

#include <vector>

namespace game {

class AssetBundleManager;
class GameplayTutorialManager;
class HintSystem;
class Item;
class LevelData;
class LevelPlacementData;
class PopupManager;
struct PossibleMatch;
struct PossibleMatchData;

// The first thing that a newcomer does: the board grows dark around a match, a hand shows the swap, and there
// is nothing else to touch until he has made it.
class FirstLevelTutorialTransaction : public Transaction {
public:
    Task<> Start() override;
    // It waits for the board itself.
    bool IsLevelSettleBreaker() const override { return false; }

private:
    // Null where the board has none.
    const PossibleMatch* FindMatch() const;
    // Above the shade, whatever the swap does to them, until they are lowered.
    Task<> LiftItems(PossibleMatch match);
    void LowerItems();
    void OnMoveSpent() { _moveSpent.Complete(); }

    AssetBundleManager& _assetBundleManager = inject;
    Container& _container = inject;
    GameplayTutorialManager& _tutorialManager = inject;
    HintSystem& _hintSystem = inject;
    LevelData& _levelData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    Localization& _localization = inject;
    PopupManager& _popupManager = inject;
    PossibleMatchData& _possibleMatchData = inject;
    SignalBus& _bus = inject;

    Completion _moveSpent;
    // With what tells this use of them from the next.
    std::vector<std::pair<Item*, int>> _lifted;
};

} // namespace game
