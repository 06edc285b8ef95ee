#pragma once

#include "engine/Forward.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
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

// Opens the game's two databases: one for the device, and one with the player's progress.
class DatabaseManager : public Initializable, private LifecycleListener {
public:
    void Initialize() override;

    // Records of the device, which survive the loss of the player's progress.
    Database& Global() { return _global; }
    // Records of the player's progress. Don't keep a copy of the Database: RecreateUserDb opens another file.
    Database& User() { return _user; }

    // True while the disk refuses to save. Changes then wait in memory and are tried again each second.
    bool IsDiskFailing() const { return _isDiskFailing; }
    // Whether the player's progress was damaged beyond repair. Only the first call says so.
    bool TakeLossOfProgress() { return std::exchange(_isProgressLost, false); }

    // Stores all values that only the memory has. Call it when the game may be killed from now on.
    void SaveAll();

    // Replaces the player's progress with an empty one, which `fill` may write to. If `fill` throws, the disk
    // is full or the program is killed meanwhile, the old progress comes back. Throws where that happens.
    void RecreateUserDb(const std::function<void()>& fill = {});
    // Whether the last RecreateUserDb() has thrown. The next one would probably throw, too.
    bool HasReplacementFailed() const { return _hasReplacementFailed; }

    // Notes, together with all changes of GlobalPrefs, that the player's progress has to go. It goes with the
    // next RecreateUserDb() or, if the game ends before, with the next start.
    void CondemnUserDb();
    bool IsUserDbCondemned() const;

private:
    void OpenUserDb();
    void CloseUserDb();
    void FinishReplacement() const;
    void TakeBackUserDb() const;
    void TryToSave();
    void DeleteUserDb() const;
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
    bool _hasReplacementFailed = false;
};

} // namespace game
