#pragma once

#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

namespace game {

class BoardLesson;
class GameplayTutorialManager;
struct PossibleMatch;
struct PossibleMatchData;

// The first thing that a newcomer does: he is shown a swap, and there is nothing else to touch until he has
// made it.
class FirstLevelTutorialTransaction : public Transaction {
public:
    Task<> Start() override;
    // The lesson waits for the board to settle, so the board mustn't wait for the lesson.
    bool IsLevelSettleBreaker() const override { return false; }

private:
    // Null where the board has none.
    const PossibleMatch* FindMatch() const;

    BoardLesson& _boardLesson = inject;
    GameplayTutorialManager& _tutorialManager = inject;
    PossibleMatchData& _possibleMatchData = inject;
};

} // namespace game
