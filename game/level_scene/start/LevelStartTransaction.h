#pragma once

#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

namespace game {

class GameplayTutorialManager;
class TransactionManager;
struct LevelStartData;

// The start of a level, step by step: tutorials, the new obstacle, then the special items that the player has
// earned and chosen. It runs beside the board's own actions, since tutorials may ask for moves:
//     Launch(_tm.StartTransaction<LevelStartTransaction>());
class LevelStartTransaction : public Transaction {
public:
    Task<> Start() override;
    bool IsLevelSettleBreaker() const override { return false; }

private:
    GameplayTutorialManager& _tutorialManager = inject;
    LevelStartData& _levelStartData = inject;
    TransactionManager& _tm = inject;
};

} // namespace game
