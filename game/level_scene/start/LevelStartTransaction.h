#pragma once

#include "board/transactions/Transaction.h"
#include "engine/Inject.h"

namespace game {

class GameplayTutorialManager;
class TransactionManager;
struct LevelStartData;

// What happens before the player is left alone with the level, one after the other: he learns what is new,
// and gets what he has earned and chosen. It runs beside the board's own actions, for which he may have to
// play:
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
