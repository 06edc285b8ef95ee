#pragma once

#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

namespace game {

class BoardLesson;
class GameplayTutorialManager;
class LevelData;
struct LevelSettleData;
struct PossibleMatchData;

// Jam covers what pops on it. The player is led through the first two moves: he makes a special item on the
// jam, and lets it explode there.
class JamTutorialTransaction : public Transaction {
public:
    Task<> Start() override;
    bool IsLevelSettleBreaker() const override { return false; }

private:
    Task<> UntilMovesAreKnown();

    BoardLesson& _boardLesson = inject;
    GameplayTutorialManager& _tutorialManager = inject;
    LevelData& _levelData = inject;
    LevelSettleData& _levelSettleData = inject;
    PossibleMatchData& _possibleMatchData = inject;
};

} // namespace game
