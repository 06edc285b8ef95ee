/*
 * Plays its sounds and its clip once, then destroys its own object. LeaveOutVoice() has to be
 * called before Start(), since Play() picks the voice right away.
 */
#include "level_scene/hud/PraiseText.h"

#include "engine/animation/Skeleton.h"
#include "engine/scene/Object.h"
#include "ui/audio/AudioManager.h"

namespace game {

REGISTER_COMPONENT(PraiseText);

void PraiseText::Start()
{
    Launch(Play());
}

Task<> PraiseText::Play()
{
    _audioManager.PlayRandomVoiceOver(_voices, _voiceDelay, _voiceChance);
    _audioManager.PlayOnce(_appearSound);
    _audioManager.PlayOnce(_disappearSound, 0.8s);
    co_await _skeleton.Play("show");
    object().Destroy();
}

} // namespace game
