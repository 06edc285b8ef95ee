/*
 * Keeps finished lessons as one integer each in the user prefs, and the running ones only in
 * memory.
 */
#include "meta/screens/MetaTutorialManager.h"

#include "app/persistence/Prefs.h"
#include "engine/Enumerators.h"

#include <fmt/format.h>

namespace game {

namespace {

std::string ToKey(MetaTutorial tutorial)
{
    return fmt::format("meta_tutorial_{}", NameOf(tutorial));
}

} // namespace

void MetaTutorialManager::FinishTutorial(MetaTutorial tutorial)
{
    // Takes out one entry, where erase() would drop every equal one.
    _activeTutorials.extract(tutorial);
    _userPrefs.SetInt(ToKey(tutorial), 1);
}

bool MetaTutorialManager::IsCompleted(MetaTutorial tutorial) const
{
    return _userPrefs.GetInt(ToKey(tutorial)) != 0;
}

} // namespace game
