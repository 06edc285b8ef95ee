/*
 * Declares the game loop system that starts matches by itself, without the player's input.
 * Initialize prepares the match data that OnLoop syncs, so it has to run first; OnLoop then calls
 * Start once for each match it finds.
 */
#pragma once

#include "board/transactions/GameLoopSystem.h"
#include "engine/container/Inject.h"

namespace game {

class LastPlayedLevelData;
class LevelData;
class LevelMatchData;
class MatchController;
class MeritocracyData;
class TransactionManager;
struct MatchInfo;

// Matches what has come together without a swipe.
class AutoMatchSystem : public GameLoopSystem {
public:
    Task<> Initialize(const LevelParseData& level) override;
    void OnLoop() override;

private:
    void Start(const MatchInfo& match);

    LastPlayedLevelData& _lastPlayedLevelData = inject;
    LevelData& _levelData = inject;
    LevelMatchData& _levelMatchData = inject;
    MatchController& _matchController = inject;
    MeritocracyData& _meritocracyData = inject;
    TransactionManager& _tm = inject;
};

} // namespace game
