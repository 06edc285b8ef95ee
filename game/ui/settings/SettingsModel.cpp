#include "ui/settings/SettingsModel.h"

#include "app/persistence/Prefs.h"
#include "engine/container/SignalBus.h"

#include <array>

namespace game {

namespace {

std::string_view SettingKey(Setting setting)
{
    static constexpr std::array<std::string_view, 4> Keys = {"MusicSettings", "SoundSettings",
                                                             "HapticSettings", "NotificationsSettings"};
    return Keys[static_cast<std::size_t>(setting)];
}

} // namespace

bool SettingsModel::IsOn(Setting setting) const
{
    return _globalPrefs.GetInt(SettingKey(setting), 1) == 1;
}

bool SettingsModel::Toggle(Setting setting)
{
    const bool isOn = !IsOn(setting);
    _globalPrefs.SetInt(SettingKey(setting), isOn ? 1 : 0);
    _bus.Fire(SettingToggledSignal{.Toggled = setting, .IsOn = isOn});
    return isOn;
}

} // namespace game
