#pragma once

#include "engine/container/Inject.h"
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
    // Energy that the streak would bring.
    int Energy = 0;
    // One per event, the most important first.
    std::vector<LiveOpsProgressData> Liveops;
};

// The player's losses if he gives up the level.
class ProgressAtStake {
public:
    // All losses, the most important first. The last one is always the money, even if it is 0.
    std::vector<ProgressLoss> FindLosses() const;

private:
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    LevelRewards& _levelRewards = inject;
    LiveopsManager& _liveopsManager = inject;
    WinStreakController& _winStreakController = inject;
};

} // namespace game
