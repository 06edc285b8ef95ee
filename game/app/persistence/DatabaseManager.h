#pragma once

#include "engine/Forward.h"
#include "engine/Hooks.h"
#include "engine/Inject.h"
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
class DatabaseManager : public Initializable {
public:
    void Initialize() override;

    // The player's records. Ask anew each time: the file may be replaced.
    Database& User() { return _user; }

    // Throws the player's progress away. What the action stores takes its place: if the program is killed
    // meanwhile, the old progress is there again.
    void RecreateUserDb(const std::function<void()>& fill = {});

private:
    void OpenUserDb();
    std::filesystem::path UserFile() const;

    Folders& _folders = inject;
    GlobalPrefs& _globalPrefs = inject;
    UserPrefs& _userPrefs = inject;

    Database _global;
    Database _user;
};

} // namespace game
