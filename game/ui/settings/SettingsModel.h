#pragma once

#include "engine/container/Inject.h"

namespace game {

class GlobalPrefs;

enum class Setting { Music, Sound, Haptic, Notifications };

struct SettingToggledSignal {
    Setting Toggled;
    bool IsOn;
};

// The player's settings. They belong to the device and don't depend on the progress.
class SettingsModel {
public:
    bool IsOn(Setting setting) const;
    // Returns the new state.
    bool Toggle(Setting setting);

private:
    GlobalPrefs& _globalPrefs = inject;
    SignalBus& _bus = inject;
};

} // namespace game
