#include "app/startup/Shortcut.h"

#include "app/persistence/Prefs.h"
#include "engine/runtime/Options.h"

#include <utility>

namespace game {

void Shortcut::Initialize()
{
    std::optional<int> reached = _options.FindNumber("--level");
    _leadsToLevel = reached.has_value();
    if (!reached)
        reached = _options.FindNumber("--map");
    // New players don't see cities and events: they begin in the first level.
    const bool wantsMap = _options.Find("--city") != nullptr || _options.Find("--liveops") != nullptr;
    if (!reached && wantsMap && !_userPrefs.ContainsKey("CurrentLevelIndex"))
        reached = 30;
    if (reached) {
        _userPrefs.SetInt("CurrentLevelIndex", *reached);
        // Each level won brings at least one XP.
        _userPrefs.SetInt("XP", *reached);
    }
    if (const std::string* const city = _options.Find("--city")) {
        _userPrefs.SetString("CurrentEpisode", *city);
        _userPrefs.SetInt("Money", 99999);
    }
}

bool Shortcut::TakeToLevel()
{
    return std::exchange(_leadsToLevel, false);
}

} // namespace game
