/*
 * Keeps the player's progress in UserPrefs. There is no copy in memory: getters read the stored
 * value, and those for the level and the streak force it into its valid range. Changes of level or
 * episode also renew the facts in crash reports, and Update() takes over a whole game state.
 */
#include "economy/CommonModel.h"

#include "app/logging/LogService.h"
#include "app/persistence/Prefs.h"
#include "economy/GameDemoModel.h"
#include "economy/GameStateModel.h"
#include "economy/WinStreakRewardData.h"

#include <algorithm>

namespace game {

namespace {

// Keys in UserPrefs. The facts in crash reports have the names of the first two.
constexpr std::string_view CurrentLevelKey = "CurrentLevelIndex";
// Progress is stored under these strings. With another key, the values that players have already
// saved would no longer be found.
constexpr std::string_view CurrentEpisodeKey = "CurrentEpisode";
constexpr std::string_view LastCompletedEpisodeKey = "LastCompletedEpisode";
constexpr std::string_view CurrentWinStreakKey = "CurrentWinStreakKey";
constexpr std::string_view AnalyticsUserPseudoIdKey = "last_fir_id";
constexpr std::string_view FirstEpisodeName = "ep01_ny";

} // namespace

void CommonModel::Initialize()
{
    // Without this, a crash before the first change of level or episode would be reported without
    // these facts.
    SetFacts();
}

void CommonModel::SetFacts() const
{
    _logService.Crashes().SetFact(CurrentLevelKey, std::to_string(CurrentLevelIndex()));
    _logService.Crashes().SetFact(CurrentEpisodeKey, CurrentEpisode());
}

int CommonModel::CurrentLevelIndex() const
{
    // A player without a saved level is at 1. A stored 0 is read as 1, and a stored 150,000 as
    // 99,999.
    return std::clamp(_userPrefs.GetInt(CurrentLevelKey, 1), 1, LastLevel);
}

void CommonModel::SetCurrentLevelIndex(int level)
{
    if (!_demoModel.IsDemo)
        SaveLevel(std::max(1, level));
}

void CommonModel::SaveLevel(int level)
{
    _userPrefs.SetInt(CurrentLevelKey, level);
    SetFacts();
}

std::string CommonModel::CurrentEpisode() const
{
    return _userPrefs.GetString(CurrentEpisodeKey, FirstEpisodeName);
}

void CommonModel::SetCurrentEpisode(std::string_view episode)
{
    _userPrefs.SetString(CurrentEpisodeKey, episode);
    SetFacts();
}

std::string CommonModel::LastCompletedEpisode() const
{
    return _userPrefs.GetString(LastCompletedEpisodeKey, FirstEpisodeName);
}

void CommonModel::SetLastCompletedEpisode(std::string_view episode)
{
    _userPrefs.SetString(LastCompletedEpisodeKey, episode);
}

std::string CommonModel::AnalyticsUserPseudoId() const
{
    return _userPrefs.GetString(AnalyticsUserPseudoIdKey, "-");
}

void CommonModel::SetAnalyticsUserPseudoId(std::string_view id)
{
    _userPrefs.SetString(AnalyticsUserPseudoIdKey, id);
}

int CommonModel::CurrentWinStreak() const
{
    // A damaged value, negative or too high, can't get past this, so callers may rely on 0 to
    // MaxStreak.
    return std::clamp(_userPrefs.GetInt(CurrentWinStreakKey), 0, WinStreakRewardData::MaxStreak);
}

void CommonModel::SetCurrentWinStreak(int streak)
{
    _userPrefs.SetInt(CurrentWinStreakKey, streak);
}

void CommonModel::Update(const GameStateModel& state)
{
    // Dereferenced without a check, which is why the state has to be free of faults. SaveLevel()
    // is called directly, so the level is stored even in demo mode.
    SaveLevel(*state.CurrentLevel);
    // A state without an episode puts the player back to the first one, whereas a state without a
    // streak leaves the saved streak alone.
    SetCurrentEpisode(state.CurrentEpisodeId.value_or(std::string(FirstEpisodeName)));
    if (state.CurrentWinStreak)
        SetCurrentWinStreak(*state.CurrentWinStreak);
}

} // namespace game
