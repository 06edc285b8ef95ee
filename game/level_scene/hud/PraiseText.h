#pragma once

#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"

#include <vector>

namespace game {

using namespace engine;

class AudioManager;

// A word of praise that appears once, sometimes with a voice, and is then destroyed. Its skeleton has the
// clip "show".
class PraiseText : public RectComponent {
public:
    void LeaveOutVoice() { _voices.clear(); }

private:
    void Start() override;
    Task<> Play();

    AudioManager& _audioManager = inject;

    Skeleton& _skeleton = field("skeleton");
    KeyOf<Sound> _appearSound = field("appearSound", "");
    KeyOf<Sound> _disappearSound = field("disappearSound", "");
    std::vector<KeyOf<Sound>> _voices = field("voices");
    Seconds _voiceDelay = field("voiceDelay", 0s);
    float _voiceChance = field("voiceChance", 1.0f);
};

} // namespace game
