#pragma once

#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"
#include "level_scene/streak/WinStreakWidget.h"

#include <vector>

namespace game {

using namespace engine;

class AudioManager;
class WinStreakController;

// A strip of grills, one for each level won in a row. Popups take over its template "win_streak_panel" and
// let it come in from below.
class WinStreakPanel : public RectComponent {
public:
    void MoveIn(int streak);
    // Moves in with the streak as it was before this win, then opens the grill that the win has earned.
    Task<> MoveInAndUnlock(int streak);
    void MoveOut();

private:
    // `last` is the state of the streak's last grill.
    void Show(int streak, WinStreakWidget::State last);
    Tween SlideIn();
    void PutRunner(int streak);
    void SetTint(const Color& tint);

    AudioManager& _audioManager = inject;
    Localization& _localization = inject;
    WinStreakController& _winStreakController = inject;

    RectTransform& _strip = field("strip");
    // For streaks of one to five levels.
    std::vector<WinStreakWidget*> _grills = field("grills");
    // Lies under the grill that was reached.
    Transform& _runner = field("runner");
    Label& _words = field("words");
    // Lies over the strip until the player's rank allows streaks.
    Object& _lock = field("lock");
    // Darkened, like the grills, while the panel is locked.
    std::vector<Image*> _background = field("background");
};

} // namespace game
