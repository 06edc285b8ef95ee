#pragma once

#include "engine/Forward.h"
#include "engine/Hooks.h"
#include "engine/Inject.h"
#include "engine/device/Lifecycle.h"
#include "engine/storage/Database.h"

#include <filesystem>
#include <functional>

namespace engine {
struct Folders;
}

namespace game {

class GlobalPrefs;
class UserPrefs;

// Opens what the game keeps on the device: a file that stays, and one with the player's progress.
class DatabaseManager : public Initializable, private LifecycleListener {
public:
    void Initialize() override;

    // Records of the device, which survive the loss of the player's progress.
    Database& Global() { return _global; }
    // The player's. Ask anew each time: the file may be replaced.
    Database& User() { return _user; }

    // What the player wins waits in memory.
    bool IsDiskFailing() const { return _isDiskFailing; }
    // Whether there was a progress that couldn't be restored. It is told once.
    bool TakeLossOfProgress() { return std::exchange(_isProgressLost, false); }

    // Throws the player's progress away. What the action stores takes its place: if the program is killed
    // meanwhile, the old progress is there again.
    void RecreateUserDb(const std::function<void()>& fill = {});

private:
    void OpenUserDb();
    void CloseUserDb();
    void FinishReplacement() const;
    void TakeBackUserDb() const;
    void TryToSave();
    void OnFocusChanged(bool isFocused) override;
    void OnQuitting() override;

    std::filesystem::path UserFile() const;
    // The old progress, while it is being replaced.
    std::filesystem::path ReplacedFile() const;

    Folders& _folders = inject;
    GlobalPrefs& _globalPrefs = inject;
    Lifecycle& _lifecycle = inject;
    SignalBus& _bus = inject;
    UserPrefs& _userPrefs = inject;

    Database _global;
    Database _user;
    bool _isDiskFailing = false;
    bool _isProgressLost = false;
};

} // namespace game
