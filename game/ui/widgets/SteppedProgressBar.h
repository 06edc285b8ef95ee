#pragma once

#include "economy/Reward.h"
#include "engine/container/Listeners.h"
#include "engine/ui/RectTransform.h"

namespace game {

class AudioManager;
class ProgressBar;
class StepMarker;

struct ProgressStep {
    // The progress at which it is reached.
    int Value = 0;
    bool IsClaimed = false;
    std::vector<Reward> Rewards;
};

// A bar with steps at which the player earns rewards. It only shows them: granting them is up to its owner.
class SteppedProgressBar : public RectComponent {
public:
    // Told when the player claims a step, with the step's index.
    Listeners<int> Claimed;

    // The steps must be sorted by Value. Those for which the template has no marker aren't shown.
    void Show(std::vector<ProgressStep> steps, int progress);
    void AnimateTo(int progress);

private:
    void Awake() override;
    void Claim(int index);

    AudioManager& _audioManager = inject;

    ProgressBar& _bar = field("bar");
    // Their parent is as long as the bar.
    std::vector<StepMarker*> _markers = field("markers");

    std::vector<ProgressStep> _steps;
    int _progress = 0;
};

} // namespace game
