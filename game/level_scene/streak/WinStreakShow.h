#pragma once

#include "engine/Task.h"
#include "engine/ui/RectTransform.h"

#include <vector>

namespace game {

using namespace engine;

class AudioManager;

// Before the board at the start of a level: the grill that the player has earned opens. What his streak gives
// him comes afterwards.
class WinStreakShow : public RectComponent {
public:
    Task<> Play(int streak);

private:
    AudioManager& _audioManager = inject;
    Container& _container = inject;

    // From the first to the fifth level won in a row.
    std::vector<const Template*> _grills = field("grills");
    ParticleGraphic& _sparks = field("sparks");
};

} // namespace game
