/*
 * Plays an effect together with one skeleton clip and counts as playing until both have ended, so
 * a clip that outlasts its effect isn't cut short.
 */
#include "boosters/BoosterTool.h"

namespace game {

REGISTER_COMPONENT(BoosterTool, Effect);

void BoosterTool::Play()
{
    Effect::Play();
    _skeleton.Play(_clip, {.Mix = 0s});
}

Task<> BoosterTool::Finish()
{
    if (TrackEntry* const clip = _skeleton.Playing())
        co_await *clip;
}

bool BoosterTool::IsPlaying() const
{
    const TrackEntry* const clip = _skeleton.Playing();
    return Effect::IsPlaying() || (clip != nullptr && !clip->IsComplete());
}

void BoosterTool::Reset()
{
    _skeleton.ResetPose();
    Effect::Reset();
}

} // namespace game
