#include "app/startup/Shortcut.h"

#include "app/persistence/Prefs.h"
#include "engine/runtime/Options.h"

#include <utility>

namespace game {

void Shortcut::Initialize()
{
    const std::optional<int> level = _options.FindNumber("--level");
    _leadsToLevel = level.has_value();
    if (const std::optional<int> reached = level ? level : _options.FindNumber("--map")) {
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
