#pragma once

#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"

#include <vector>

namespace game {

using namespace engine;

class AudioManager;

// Opens the grill of the player's win streak in front of the board, at the start of a level.
// WinStreakTransaction gives its special items afterwards.
class WinStreakShow : public RectComponent {
public:
    Task<> Play(int streak);

private:
    AudioManager& _audioManager = inject;
    Container& _container = inject;

    // For streaks of one to five levels.
    std::vector<const Template*> _grills = field("grills");
    ParticleGraphic& _sparks = field("sparks");
};

} // namespace game
