#pragma once

#include "engine/Inject.h"
#include "liveops/LiveOpsProgressData.h"

#include <vector>

namespace game {

using namespace engine;

class LastPlayedLevelData;
class LevelRewards;
class LiveopsManager;
class WinStreakController;

// Something that the player loses with a level.
struct ProgressLoss {
    enum class Kind { WinStreak, Liveops, Money } What = Kind::Money;
    // Levels won in a row, or money.
    int Amount = 0;
    // What the streak would have brought.
    int Energy = 0;
    // By event, the most important first.
    std::vector<LiveOpsProgressData> Liveops;
};

// What a player who gives up the level loses.
class ProgressAtStake {
public:
    // What hurts most comes first; the money, even if it is none, last.
    std::vector<ProgressLoss> FindLosses() const;

private:
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    LevelRewards& _levelRewards = inject;
    LiveopsManager& _liveopsManager = inject;
    WinStreakController& _winStreakController = inject;
};

} // namespace game
