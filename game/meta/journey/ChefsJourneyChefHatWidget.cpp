/*
 * Animates the hat in steps that the caller puts in order: ResetHat empties it, PlayFillAnimation
 * fills it, and PlayImpact and PlayShine add the badge and the glow. The first two of these
 * animations can be awaited, while PlayShine returns at once.
 */
#include "meta/journey/ChefsJourneyChefHatWidget.h"

#include "engine/scene/Object.h"
#include "engine/ui/Image.h"
#include "ui/audio/AudioManager.h"

namespace game {

REGISTER_COMPONENT(ChefsJourneyChefHatWidget);

void ChefsJourneyChefHatWidget::ResetHat()
{
    _front.SetFillAmount(0);
    _badge.object().SetActive(false);
    // PlayShine lets the glow grow from this scale to 1.
    _glow.SetLocalScale(0);
}

Task<> ChefsJourneyChefHatWidget::PlayFillAnimation(Seconds duration)
{
    _audioManager.PlayOnce("sfx_cj_rank_filling");
    co_await _front.FillTo(1, duration, Ease::InQuad);
    // The full hat swells to about 1.29 times its size and quickly shrinks back.
    co_await transform().ScaleTo(1.8f / 1.4f, 0.2s, Ease::InCubic);
    co_await transform().ScaleTo(1, 0.08s, Ease::Linear);
}

Task<> ChefsJourneyChefHatWidget::PlayImpact()
{
    _audioManager.PlayOnce("sfx_cj_rank_fill_complete");
    _badge.object().SetActive(true);
    // The badge starts larger than its final size, so that it seems to drop onto the hat.
    _badge.SetLocalScale(1.8f);
    co_await _badge.ScaleTo(1, 0.2s, Ease::InQuad);
}

void ChefsJourneyChefHatWidget::PlayShine()
{
    _glow.ScaleTo(1, 0.35s, Ease::OutBack());
}

} // namespace game
