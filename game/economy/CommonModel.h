#pragma once

#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"

#include <string>
#include <string_view>

namespace game {

using namespace engine;

class LogService;
class UserPrefs;
struct GameDemoModel;
struct GameStateModel;

// How far the player has come.
class CommonModel : public Initializable {
public:
    // Higher values can only come from damaged data.
    static constexpr int LastLevel = 99'999;

    void Initialize() override;

    // The number of the next level to play, from 1.
    int CurrentLevelIndex() const;
    // Does nothing while GameDemoModel::IsDemo.
    void SetCurrentLevelIndex(int level);

    std::string CurrentEpisode() const;
    void SetCurrentEpisode(std::string_view episode);
    std::string LastCompletedEpisode() const;
    void SetLastCompletedEpisode(std::string_view episode);

    // The player's id at the analytics service; "-" until the service has told it.
    std::string AnalyticsUserPseudoId() const;
    void SetAnalyticsUserPseudoId(std::string_view id);

    // Levels won in a row, at most WinStreakRewardData::MaxStreak.
    int CurrentWinStreak() const;
    void SetCurrentWinStreak(int streak);

    // The enhanced mode comes with level 8.
    bool IsEnhancedUnlocked() const { return CurrentLevelIndex() >= EnhancedUnlockedLevelIndex; }
    bool IsEnhancedJustUnlocked() const { return CurrentLevelIndex() == EnhancedUnlockedLevelIndex; }
    bool IsEnhancedAlreadyUnlocked() const { return CurrentLevelIndex() > EnhancedUnlockedLevelIndex; }

    // FindFault(state) has to be empty.
    void Update(const GameStateModel& state);

private:
    static constexpr int EnhancedUnlockedLevelIndex = 8;

    void SaveLevel(int level);
    void SetFacts() const;

    GameDemoModel& _demoModel = inject;
    // For the facts in crash reports.
    LogService& _logService = inject;
    UserPrefs& _userPrefs = inject;
};

} // namespace game
