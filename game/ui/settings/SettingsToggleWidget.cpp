/*
 * Ties a toggle to one setting in both directions. A change of the toggle goes through OnChanged()
 * to the model, whose signal comes back to OnSettingToggled() in each widget, so two toggles for
 * the same setting agree. Switches of music and sound are also reported.
 */
#include "ui/settings/SettingsToggleWidget.h"

#include "engine/container/SignalBus.h"
#include "engine/ui/Toggle.h"
#include "ui/audio/AudioManager.h"

namespace game {

REGISTER_COMPONENT(SettingsToggleWidget);

void SettingsToggleWidget::Awake()
{
    _toggle.ShowOn(_settings.IsOn(_setting));
    _toggle.Changed.Add(this, &SettingsToggleWidget::OnChanged);
    _bus.Subscribe(this, &SettingsToggleWidget::OnSettingToggled);
}

void SettingsToggleWidget::OnChanged(bool isOn)
{
    // Toggle() flips whatever is stored. Without this check a change that merely repeats the
    // model's state would switch the setting the wrong way.
    if (isOn == _settings.IsOn(_setting))
        return;
    _settings.Toggle(_setting);
    // The button itself was silent when it was pressed.
    if (_setting == Setting::Sound && isOn)
        _audioManager.PlayOnce("sfx_button_up");
    Report(isOn);
}

void SettingsToggleWidget::Report(bool isOn)
{
    if (_setting != Setting::Music && _setting != Setting::Sound)
        return;
    const std::string name = _setting == Setting::Music ? "music" : "sfx";
    // Read after the switch, so the report holds the new states.
    _bus.Fire(AnalyticsSettingsSignal{.Music = _settings.IsOn(Setting::Music),
                                      .SFX = _settings.IsOn(Setting::Sound),
                                      .Action = name + (isOn ? "_on" : "_off"),
                                      .TriggerFrom = _triggerFrom});
}

void SettingsToggleWidget::OnSettingToggled(const SettingToggledSignal& signal)
{
    if (signal.Toggled == _setting)
        _toggle.ShowOn(signal.IsOn);
}

} // namespace game
