/*
 * Keeps each setting as a number in the global prefs, where 1 means on, and fires a signal at each
 * switch so that whoever shows the setting can follow.
 */
#include "ui/settings/SettingsModel.h"

#include "app/persistence/Prefs.h"
#include "engine/container/SignalBus.h"

#include <stdexcept>
#include <string_view>

namespace game {

namespace {

std::string_view SettingKey(Setting setting)
{
    switch (setting) {
    case Setting::Music:
        return "MusicSettings";
    case Setting::Sound:
        return "SoundSettings";
    case Setting::Haptic:
        return "HapticSettings";
    case Setting::Notifications:
        return "NotificationsSettings";
    }
    throw std::logic_error("The setting has no key.");
}

} // namespace

bool SettingsModel::IsOn(Setting setting) const
{
    // A setting that was never stored counts as on.
    return _globalPrefs.GetInt(SettingKey(setting), 1) == 1;
}

bool SettingsModel::Toggle(Setting setting)
{
    const bool isOn = !IsOn(setting);
    // Stored before the signal goes out, so a subscriber that asks IsOn() gets the new state.
    _globalPrefs.SetInt(SettingKey(setting), isOn ? 1 : 0);
    _bus.Fire(SettingToggledSignal{.Toggled = setting, .IsOn = isOn});
    return isOn;
}

} // namespace game
