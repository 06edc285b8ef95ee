/*
 * Drives a button that is either locked or open, and the marks on it. Awake sets the look that
 * fits the template's lock state, and Activate turns a locked button into an open one. A press
 * always arrives at OnPointerClicked, which decides by that state who hears of it. The lock hint,
 * the demo text and the countdown share one ribbon, so the last call to SetRibbon wins. Arriving
 * tokens are passed on to the progress bar, which reports back through Closed.
 */
#include "meta/liveops/MetaLiveopsButtonWidget.h"

#include "app/Signals.h"
#include "app/time/TimerService.h"
#include "engine/container/SignalBus.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/text/Label.h"
#include "engine/text/Localization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ParticleGraphic.h"
#include "meta/liveops/RewardTrackerWidget.h"
#include "ui/audio/AudioManager.h"
#include "ui/kit/Punch.h"

namespace game {

REGISTER_COMPONENT(MetaLiveopsButtonWidget);

void MetaLiveopsButtonWidget::Awake()
{
    _button.Clicked.Add(this, &MetaLiveopsButtonWidget::OnPointerClicked);
    if (_tracker != nullptr)
        _tracker->Closed.Add(this, &MetaLiveopsButtonWidget::OnTrackerClosed);
    SetNotification(NotificationStyle::Hidden);
    _lock.object().SetActive(_isLocked);
    if (!_isLocked) {
        SetRibbon(RibbonStyle::Hidden);
        return;
    }
    SetRibbon(RibbonStyle::Red, _localization.Find("liveops_widget_find_tile"));
    _icon.SetTint(_lockedColor);
}

// Takes back what Awake did to a locked button. It also hides a ribbon that was set before, so set
// a new one afterwards.
void MetaLiveopsButtonWidget::Activate()
{
    _isLocked = false;
    _icon.SetTint(White);
    _lock.object().SetActive(false);
    SetRibbon(RibbonStyle::Hidden);
}

void MetaLiveopsButtonWidget::SetAsFirstLevelDemo()
{
    _isFirstLevelDemo = true;
    SetRibbon(RibbonStyle::Red, _localization.Find("liveops_widget_episode2"));
}

void MetaLiveopsButtonWidget::CountDownTo(Date end)
{
    // Without this an earlier countdown would go on writing its own time to the same ribbon.
    _timerService.CancelTimer(_timer);
    _timer = _timerService.StartCountingDown(
        this, end, [this](const std::string& time) { SetRibbon(RibbonStyle::Blue, time); },
        [this] { SetRibbon(RibbonStyle::Red, _localization.Find("finished")); }, TimerStringFormat::Abbr, 2);
}

void MetaLiveopsButtonWidget::SetIcon(const Sprite* icon)
{
    _icon.SetSprite(icon);
}

void MetaLiveopsButtonWidget::SetNotification(NotificationStyle style, const std::string& text)
{
    _notification.object().SetActive(style != NotificationStyle::Hidden);
    // Hidden gets the red sprite too, which nobody sees while the object is inactive.
    _notification.SetSprite(style == NotificationStyle::Green ? &_greenNotification : &_redNotification);
    _notificationLabel.SetText(text);
}

void MetaLiveopsButtonWidget::SetRibbon(RibbonStyle style, const std::string& text)
{
    _ribbon.object().SetActive(style != RibbonStyle::Hidden);
    _ribbon.SetSprite(style == RibbonStyle::Blue ? &_blueRibbon : &_redRibbon);
    _ribbonLabel.SetText(text);
}

void MetaLiveopsButtonWidget::OnPointerClicked()
{
    if (!_isLocked) {
        Clicked.Tell();
        return;
    }
    Punch(_lock.transform());
    // The text appears in the middle of the screen, not at the button: on 1000 x 2000 pixels that
    // is (500, 1000).
    _bus.Fire(ShowSlidingTextSignal{.TextId = _isFirstLevelDemo ? "liveops_widget_lock_warning_first_level"
                                                                : "liveops_widget_lock_warning",
                                    .WorldPos = Camera::Main()->ToWorld(Screen::Size() / 2.0f)});
}

void MetaLiveopsButtonWidget::OnTrackerClosed()
{
    Punch(transform());
}

Task<> MetaLiveopsButtonWidget::OnFirstRewardIconHit(int progress)
{
    _audioManager.PlayOnce("sfx_token_hit");
    _glow.Play();
    Punch(transform());
    // Without a bar the task ends right after the effects.
    if (_tracker != nullptr)
        co_await _tracker->AddProgress(progress);
}

} // namespace game
