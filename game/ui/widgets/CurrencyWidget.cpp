/*
 * Holds what the counters share: the touch that opens a popup, the icon that can be lifted over
 * the screen, and the swing and sound of an arrival. Derived counters show the number themselves
 * and supply the popup's data through PopupData().
 */
#include "ui/widgets/CurrencyWidget.h"

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/ParticleGraphic.h"
#include "ui/audio/AudioManager.h"
#include "ui/kit/Punch.h"
#include "ui/popups/PopupManager.h"

namespace game {

void CurrencyWidget::Awake()
{
    _button.Clicked.Add(this, &CurrencyWidget::OnClicked);
    _popupManager.Opening.Add(this, &CurrencyWidget::LowerIcon);
}

void CurrencyWidget::LiftIcon()
{
    _iconCanvas.SetOverridesSorting(true);
}

void CurrencyWidget::LowerIcon()
{
    _iconCanvas.SetOverridesSorting(false);
}

Tween CurrencyWidget::AnimateCurrencyGain(float power, Seconds duration)
{
    Transform& icon = _icon.transform();
    // Comes before the effect, so things that arrive in quick succession cause one swing and one
    // burst of particles.
    if (Tween::IsTweening(&icon))
        return {};
    if (_gainEffect != nullptr)
        _gainEffect->Play();
    return Punch(icon, power, duration);
}

void CurrencyWidget::PlayHitSound()
{
    _audioManager.PlayOnce(_hitSound);
}

void CurrencyWidget::SetButtonInteractable(bool isInteractable)
{
    // Disabled, because a button that only isn't interactable still looks pressed when it is touched.
    _button.SetEnabled(isInteractable);
    // The plus and the gain effect are pointers and may be null; the other parts are references.
    if (_plus != nullptr)
        _plus->SetActive(isInteractable);
}

void CurrencyWidget::OnClicked()
{
    Punch(transform());
    if (_onClick)
        _onClick();
    // A counter without a popup still swings and calls its action. The data is asked for at each
    // touch, so it is up to date.
    if (!_popup.empty())
        _popupManager.Show(_popup, PopupData());
}

} // namespace game
