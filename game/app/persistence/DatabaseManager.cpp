#include "app/persistence/DatabaseManager.h"

#include "app/persistence/Prefs.h"
#include "engine/Log.h"
#include "engine/device/Folders.h"

namespace game {

namespace {

constexpr std::string_view Tag = "DatabaseManager";

Database Open(const std::filesystem::path& path)
{
    Database database = Database::Open(path);
    if (!database.IsOpen())
        throw std::runtime_error(path.string() + " can't be used. Perhaps the game runs already.");
    return database;
}

} // namespace

void DatabaseManager::Initialize()
{
    _global = Open(_folders.Data / "global.db");
    _globalPrefs.Open(_global, "global");

    // The game was killed before the new progress was complete.
    if (exists(ReplacedFile()))
        TakeBackUserDb();
    OpenUserDb();
    _lifecycle.Add(*this);
}

void DatabaseManager::RecreateUserDb(const std::function<void()>& fill)
{
    Log::I(Tag, "Recreating user db.");
    _userPrefs.ForceFlush();
    CloseUserDb();
    const bool isMoved = Database::Move(UserFile(), ReplacedFile());
    OpenUserDb();
    if (!isMoved)
        throw std::runtime_error("The player's progress can't be replaced.");

    try {
        if (fill)
            fill();
    } catch (...) {
        CloseUserDb();
        TakeBackUserDb();
        OpenUserDb();
        throw;
    }
    _userPrefs.ForceFlush();
    // On the disk, before the old one goes.
    _user.Tidy();
    [[maybe_unused]] const bool isDeleted = Database::Delete(ReplacedFile());
}

void DatabaseManager::OpenUserDb()
{
    _user = Open(UserFile());
    _userPrefs.Open(_user, "user");
}

void DatabaseManager::CloseUserDb()
{
    _userPrefs.Close();
    _user.Close();
}

void DatabaseManager::TakeBackUserDb() const
{
    if (!Database::Move(ReplacedFile(), UserFile()))
        throw std::runtime_error("The player's progress can't be brought back.");
}

// After the prefs, which write what they have.
void DatabaseManager::OnFocusChanged(bool isFocused)
{
    if (isFocused)
        return;
    _global.Tidy();
    _user.Tidy();
}

std::filesystem::path DatabaseManager::UserFile() const
{
    return _folders.Data / "user.db";
}

std::filesystem::path DatabaseManager::ReplacedFile() const
{
    return _folders.Data / "user_replaced.db";
}

} // namespace game
