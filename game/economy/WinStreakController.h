#pragma once

#include "engine/container/Inject.h"

namespace game {

using namespace engine;

class CommonModel;
class LastPlayedLevelData;
class FeatureManager;
struct LevelStartData;

// Counts the levels won in a row. The streak puts free special items on the next board,
// and winning at the full streak pays bonus energy.
class WinStreakController {
public:
    void OnLevelStart();
    // The level has ended without being won or lost.
    void OnLevelInterrupted();
    void OnLevelWon();
    void OnLevelLost();

    bool IsUnlocked() const;
    // 0 outside levels.
    int CurrentStreakBeforeLevel() const { return _currentStreakBeforeLevel; }

private:
    CommonModel& _commonModel = inject;
    FeatureManager& _featureManager = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    LevelStartData& _levelStartData = inject;

    int _currentStreakBeforeLevel = 0;
};

} // namespace game
