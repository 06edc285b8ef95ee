#pragma once

#include "engine/scene/Component.h"
#include "meta/prelevel/PreLevelPopupData.h"
#include "ui/settings/SettingsModel.h"

namespace game {

class AudioManager;

// For reports.
struct AnalyticsSettingsSignal {
    bool Music;
    bool SFX;
    // "music_on", "sfx_off".
    std::string Action;
    game::TriggerFrom TriggerFrom;
};

// Lets the player switch a setting with the toggle on its object.
class SettingsToggleWidget : public Component {
public:
    void Awake() override;

private:
    void OnChanged(bool isOn);
    void Report(bool isOn);
    void OnSettingToggled(const SettingToggledSignal& signal);

    AudioManager& _audioManager = inject;
    SettingsModel& _settings = inject;
    SignalBus& _bus = inject;

    Setting _setting = field("setting", Setting());
    Toggle& _toggle = field("toggle");
    // The toggle's place in the game, for reports.
    TriggerFrom _triggerFrom = field("triggerFrom", TriggerFrom::GameplaySettings);
};

} // namespace game
