#pragma once

#include "board/transactions/GameLoopSystem.h"
#include "engine/Inject.h"

namespace game {

class LevelData;
class LevelMatchData;
class MatchController;
class TransactionManager;
struct MatchInfo;

// Matches what has fallen together without a swipe.
class AutoMatchSystem : public GameLoopSystem {
public:
    Task<> Initialize(const LevelParseData& level) override;
    void OnLoop() override;

private:
    void Start(const MatchInfo& match);

    LevelData& _levelData = inject;
    LevelMatchData& _levelMatchData = inject;
    MatchController& _matchController = inject;
    TransactionManager& _tm = inject;
};

} // namespace game
