#pragma once

#include "engine/Inject.h"

#include <set>

namespace game {

using namespace engine;

class UserPrefs;

// The lessons of the map. Saves have their names.
enum class MetaTutorial { FirstTileUnlock, BetUnlock2X, BetUnlock3X };

// Which of them the player is in the middle of, and which are done for ever. What he may do meanwhile, each
// popup and screen decides by itself.
class MetaTutorialManager {
public:
    void StartTutorial(MetaTutorial tutorial) { _activeTutorials.insert(tutorial); }
    void FinishTutorial(MetaTutorial tutorial);
    // It ends without being done, so it comes again.
    void CancelTutorial(MetaTutorial tutorial) { _activeTutorials.erase(tutorial); }

    bool IsTutorialActive(MetaTutorial tutorial) const { return _activeTutorials.contains(tutorial); }
    bool IsCompleted(MetaTutorial tutorial) const;
    bool ShouldShow(MetaTutorial tutorial) const { return !IsCompleted(tutorial); }

private:
    UserPrefs& _userPrefs = inject;

    std::set<MetaTutorial> _activeTutorials;
};

} // namespace game
