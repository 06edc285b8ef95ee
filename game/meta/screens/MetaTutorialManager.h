#pragma once

#include "engine/container/Inject.h"

#include <set>

namespace game {

using namespace engine;

class UserPrefs;

// The lessons of the map. Saves contain their names, so these must not change.
enum class MetaTutorial { FirstTileUnlock, BetUnlock2X, BetUnlock3X };

// Knows which lessons are running and which are done. Each popup and screen decides by itself what the player
// can do during a lesson.
class MetaTutorialManager {
public:
    // A lesson that is started twice stays active until it is finished twice.
    void StartTutorial(MetaTutorial tutorial) { _activeTutorials.insert(tutorial); }
    void FinishTutorial(MetaTutorial tutorial);
    // Ends the lesson without marking it as done, so that it comes again.
    void CancelTutorial(MetaTutorial tutorial) { _activeTutorials.erase(tutorial); }

    bool IsTutorialActive(MetaTutorial tutorial) const { return _activeTutorials.contains(tutorial); }
    bool IsCompleted(MetaTutorial tutorial) const;
    bool ShouldShow(MetaTutorial tutorial) const { return !IsCompleted(tutorial); }

private:
    UserPrefs& _userPrefs = inject;

    std::multiset<MetaTutorial> _activeTutorials;
};

} // namespace game
