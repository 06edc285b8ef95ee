#pragma once

#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

namespace game {

class BoardLesson;
class GameplayTutorialManager;
class LevelData;
struct LevelSettleData;
struct PossibleMatchData;

// The lesson on jam, in two moves: the player makes a special item on the jam, then lets it explode there,
// which spreads the jam.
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
