#pragma once

#include "engine/Types.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"

#include <string>
#include <utility>
#include <vector>

namespace game {

using namespace engine;

class BoardItemInfo;
class GameplayTutorialManager;
class Level;
class LevelData;
class LevelGoalManager;
class LevelInputSystem;
class LevelPhantomWallData;
class LevelStatusData;
class TransactionManager;
struct LevelSettleData;
struct PossibleMatch;
struct PossibleMatchData;

// Plays a level like somebody who sees every move but never thinks ahead: the strongest special item first,
// then whatever the goals still need. Add it to the level's container or to a child of that.
class AutoLevelPlayer {
public:
    // Game time after which a play counts as stuck.
    static constexpr Seconds MaxStuckTime = 300s;

    enum class Gifts {
        None,
        // Puts two discoballs beside each other at first, and other pairs of special items now and then, so
        // that all combinations are played.
        Pairs,
    };

    // Plays until the level is won, the last move is spent or no move is possible. False if none of that
    // happens within MaxStuckTime.
    Task<bool> PlayCurrentLevel(Gifts gifts = Gifts::None);

    // Describes the board and the transactions that run on it.
    std::string Describe() const;

private:
    bool IsDecided() const;
    // Whether the board rests, its possible moves are known and the player may act.
    bool IsReady() const;
    // False for moves that a running lesson forbids.
    bool IsAllowed(const PossibleMatch& move) const;
    // Null where none is allowed.
    const PossibleMatch* FindBestPlay() const;
    float GetValue(const PossibleMatch& move) const;
    void Play(const PossibleMatch& move);

    // Puts two special items beside each other now and then. True if it did: the board then has to settle
    // again.
    bool TryToGive();
    bool TryToPut(int specialItem, int other);

    BoardItemInfo& _boardItemInfo = inject;
    GameplayTutorialManager* _tutorialManager = inject;
    Level& _level = inject;
    LevelData& _levelData = inject;
    LevelGoalManager& _levelGoalManager = inject;
    LevelInputSystem& _levelInputSystem = inject;
    LevelPhantomWallData& _levelPhantomWallData = inject;
    LevelSettleData& _levelSettleData = inject;
    LevelStatusData& _levelStatus = inject;
    PossibleMatchData& _possibleMatchData = inject;
    TransactionManager& _tm = inject;

    // Pairs of special items that this play has neither put on the board nor combined yet.
    std::vector<std::pair<int, int>> _pairs;
    bool _beginsWithDiscoballs = false;
};

} // namespace game
