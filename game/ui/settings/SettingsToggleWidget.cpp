#include "ui/settings/SettingsToggleWidget.h"

#include "engine/SignalBus.h"
#include "engine/ui/Toggle.h"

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
    if (isOn != _settings.IsOn(_setting))
        _settings.Toggle(_setting);
}

void SettingsToggleWidget::OnSettingToggled(const SettingToggledSignal& signal)
{
    if (signal.Toggled == _setting)
        _toggle.ShowOn(signal.IsOn);
}

} // namespace game
