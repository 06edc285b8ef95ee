#pragma once

#include "engine/Inject.h"
#include "engine/Task.h"
#include "engine/Types.h"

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

// Plays a level as somebody does who sees every move but never thinks ahead: the strongest special item
// first, then whatever the goals still need. It lives in the level's container or in one below it.
class AutoLevelPlayer {
public:
    // Of game time. Whoever plays longer is stuck.
    static constexpr Seconds MaxStuckTime = 300s;

    enum class Gifts {
        None,
        // At first two discoballs, then now and then two other special items come to lie beside each other,
        // so that combinations are seen.
        Pairs,
    };

    // Until the level is won, the last move is spent or no move is left. False where it comes to no end;
    // Describe() then tells how it stands.
    Task<bool> PlayCurrentLevel(Gifts gifts = Gifts::None);

    // The board with all that runs on it.
    std::string Describe() const;

private:
    bool IsDecided() const;
    // At rest, with all moves known.
    bool IsReady() const;
    // Lessons allow only what they are about.
    bool IsAllowed(const PossibleMatch& move) const;
    // Null where none is allowed.
    const PossibleMatch* FindBestPlay() const;
    float GetValue(const PossibleMatch& move) const;
    void Play(const PossibleMatch& move);

    // Whether something has come, and the board settles anew.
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

    // Those that this play hasn't seen yet.
    std::vector<std::pair<int, int>> _pairs;
    bool _beginsWithDiscoballs = false;
};

} // namespace game
