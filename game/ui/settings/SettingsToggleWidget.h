#pragma once

#include "engine/Component.h"
#include "ui/settings/SettingsModel.h"

namespace game {

// Lets the player switch a setting with the toggle on its object.
class SettingsToggleWidget : public Component {
public:
    void Awake() override;

private:
    void OnChanged(bool isOn);
    void OnSettingToggled(const SettingToggledSignal& signal);

    SettingsModel& _settings = inject;
    SignalBus& _bus = inject;

    Setting _setting = field("setting", Setting());
    Toggle& _toggle = field("toggle");
};

} // namespace game
