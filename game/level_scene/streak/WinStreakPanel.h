#pragma once

#include "engine/Task.h"
#include "engine/ui/RectTransform.h"

#include <vector>

namespace game {

using namespace engine;

class AudioManager;
class WinStreakController;
class WinStreakWidget;

// A strip of grills, one for each level won in a row. Popups take over its template "win_streak_panel" and
// let it come in from below.
class WinStreakPanel : public RectComponent {
public:
    void MoveIn(int streak);
    // With the streak as it was before it grew to this one. Then its next grill opens. Done when that is
    // over.
    Task<> MoveInAndUnlock(int streak);
    void MoveOut();

private:
    void Show(int streak);
    Tween SlideIn();
    void PutRunner(int streak);
    void SetTint(const Color& tint);

    AudioManager& _audioManager = inject;
    WinStreakController& _winStreakController = inject;

    RectTransform& _strip = field("strip");
    // From the first to the fifth level.
    std::vector<WinStreakWidget*> _grills = field("grills");
    // Lies under the grill that was reached.
    Transform& _runner = field("runner");
    // Lies over the strip until the player's rank allows streaks.
    Object& _lock = field("lock");
    // What is dark as long as it is locked, besides the grills.
    std::vector<Image*> _background = field("background");
};

} // namespace game
