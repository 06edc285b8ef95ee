/*
 * Places a marker for each step along a bar and moves bar and markers to a new progress. Show
 * stores the steps, and AnimateTo and Claim work on them, so a marker's index is also its step's
 * index. Progress is capped at the last step's Value, which is the bar's whole.
 */
#include "ui/widgets/SteppedProgressBar.h"

#include "engine/Log.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "ui/audio/AudioManager.h"
#include "ui/widgets/ProgressBar.h"
#include "ui/widgets/StepMarker.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENT(SteppedProgressBar);

namespace {

// The delays in AnimateTo are shares of this too, which keeps the buttons in time with the bar.
constexpr Seconds Filling = 0.4s;

} // namespace

void SteppedProgressBar::Awake()
{
    for (std::size_t i = 0; i < _markers.size(); ++i)
        if (Button* button = _markers[i]->ClaimButton())
            button->Clicked.Add([this, i] { Claim(static_cast<int>(i)); });
}

void SteppedProgressBar::Show(std::vector<ProgressStep> steps, int progress)
{
    if (steps.size() > _markers.size()) {
        Log::W("SteppedProgressBar", "There are {} steps, but only {} markers.", steps.size(),
               _markers.size());
        // Done before the last Value is read, so the bar ends at the last step that has a marker.
        steps.resize(_markers.size());
    }
    _steps = std::move(steps);
    const int last = _steps.empty() ? 0 : _steps.back().Value;
    _progress = std::min(progress, last);
    _bar.Show(_progress, last);

    for (std::size_t i = 0; i < _markers.size(); ++i) {
        _markers[i]->object().SetActive(i < _steps.size());
        if (i >= _steps.size())
            continue;
        const ProgressStep& step = _steps[i];
        const float place = last > 0 ? static_cast<float>(step.Value) / static_cast<float>(last) : 1;
        _markers[i]->Rectangle().SetAnchors({place, 0.5f}, {place, 0.5f});
        _markers[i]->ShowRewards(step.Rewards);
        _markers[i]->Show(step.IsClaimed            ? StepMarker::State::Claimed
                          : step.Value <= _progress ? StepMarker::State::Claimable
                                                    : StepMarker::State::Ahead);
    }
}

void SteppedProgressBar::AnimateTo(int progress)
{
    if (_steps.empty())
        return;
    // The old progress tells which steps are new. When progress falls, none are.
    const int before = std::exchange(_progress, std::min(progress, _steps.back().Value));
    _bar.CountTo(_progress, Filling);
    for (std::size_t i = 0; i < _steps.size(); ++i) {
        const int value = _steps[i].Value;
        if (_steps[i].IsClaimed || value <= before || value > _progress)
            continue;
        // When the bar gets there.
        const Seconds delay =
            Filling * static_cast<float>(value - before) / static_cast<float>(_progress - before);
        // From 5 to 25, a step at 10 waits 0.4s * 5 / 20 = 0.1s. Only values above the old
        // progress and up to the new one get here, so the divisor is never 0.
        _markers[i]->PopIn(delay);
        _audioManager.PlayOnce("sfx_claim_button_appear");
    }
}

void SteppedProgressBar::Claim(int index)
{
    const auto at = static_cast<std::size_t>(index);
    _steps[at].IsClaimed = true;
    _markers[at]->Show(StepMarker::State::Claimed);
    // Comes last, so that step and marker are up to date even if a listener calls Show.
    Claimed.Tell(index);
}

} // namespace game
