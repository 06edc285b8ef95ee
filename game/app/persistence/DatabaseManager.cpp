/*
 * Opens the two databases at the start, retries failed saves, and replaces the user database by
 * way of a second file. RecreateUserDb moves the old file aside, fills a new one and deletes the
 * old one last, so the existence of ReplacedFile() means that a replacement is unfinished.
 * Initialize looks for that file, and for the mark of CondemnUserDb in the global prefs, before it
 * opens the user database. The prefs hold changes of their own, so they are flushed before their
 * database is.
 */
#include "app/persistence/DatabaseManager.h"

#include "app/Signals.h"
#include "app/persistence/Prefs.h"
#include "engine/Log.h"
#include "engine/container/SignalBus.h"
#include "engine/device/Folders.h"

namespace game {

namespace {

constexpr std::string_view DatabaseManagerTag = "DatabaseManager";

// Exists while the player's progress has to go.
constexpr std::string_view CondemnedKey = "user_db_is_condemned";

// Turns a database that didn't open into an exception, so callers can count on an open one.
Database Open(const std::filesystem::path& path)
{
    Database database = Database::Open(path);
    if (!database.IsOpen())
        throw std::runtime_error(fmt::format("{} can't be used: {}", path.string(), database.Problem()));
    return database;
}

} // namespace

void DatabaseManager::Initialize()
{
    _global = Open(_folders.Data / "global.db");
    _globalPrefs.Open(_global, "global");

    // The mark is checked first, since FinishReplacement could bring back the very progress that
    // has to go.
    if (IsUserDbCondemned())
        DeleteUserDb();
    else if (exists(ReplacedFile()))
        FinishReplacement();
    OpenUserDb();
    _lifecycle.Add(*this);
    _bus.Subscribe<TimeTickedSignal>(this, &DatabaseManager::TryToSave);
}

void DatabaseManager::RecreateUserDb(const std::function<void()>& fill)
{
    Log::I(DatabaseManagerTag, "Recreating user db.");
    // Until the end is reached.
    _hasReplacementFailed = true;
    // The prefs hand their changes to the database first, as CloseUserDb makes them forget what
    // isn't written.
    _userPrefs.ForceFlush();
    // Closing the file would lose what the disk hasn't taken yet.
    if (!_user.Flush())
        throw std::runtime_error("The player's progress can't be replaced: the disk is full.");
    CloseUserDb();
    if (!Database::Move(UserFile(), ReplacedFile())) {
        OpenUserDb();
        throw std::runtime_error("The player's progress can't be replaced.");
    }

    try {
        OpenUserDb();
        if (fill)
            fill();
        _userPrefs.ForceFlush();
        if (!_user.Flush())
            throw std::runtime_error("The disk doesn't take the new progress.");
    } catch (...) {
        CloseUserDb();
        TakeBackUserDb();
        OpenUserDb();
        throw;
    }
    // The new progress has to be on the disk before the old one is deleted.
    _user.Tidy();
    // This decides the matter: while the old file exists, the next start prefers it to the new
    // one.
    [[maybe_unused]] const bool isDeleted = Database::Delete(ReplacedFile());
    if (IsUserDbCondemned()) {
        _globalPrefs.Delete(CondemnedKey);
        _globalPrefs.ForceFlush();
    }
    _hasReplacementFailed = false;
}

void DatabaseManager::CondemnUserDb()
{
    // The flush stores the mark in one write with the other changed global values, so a kill can't
    // separate them.
    _globalPrefs.SetBool(CondemnedKey, true);
    _globalPrefs.ForceFlush();
}

bool DatabaseManager::IsUserDbCondemned() const
{
    return _globalPrefs.ContainsKey(CondemnedKey);
}

void DatabaseManager::DeleteUserDb() const
{
    // The mark stays unless both files are gone, so the next start tries again.
    if (!Database::Delete(UserFile()) || !Database::Delete(ReplacedFile())) {
        Log::E(DatabaseManagerTag, "The player's progress can't be deleted.");
        return;
    }
    _globalPrefs.Delete(CondemnedKey);
    _globalPrefs.ForceFlush();
}

void DatabaseManager::OpenUserDb()
{
    _user = Open(UserFile());
    // A loss noticed earlier stays noted until TakeLossOfProgress, even if a later file opens
    // well.
    _isProgressLost |= _user.IsLost();
    _userPrefs.Open(_user, "user");
}

void DatabaseManager::CloseUserDb()
{
    // The prefs have their own handle to the database, and both have to be closed before the file
    // is moved.
    _userPrefs.Close();
    _user.Close();
}

// The game was killed before the new progress was complete, so the old one counts, unless it is lost.
void DatabaseManager::FinishReplacement() const
{
    Database old = Database::Open(ReplacedFile());
    const bool isLost = !old.IsOpen() || old.IsEmpty();
    old.Close();
    if (!isLost)
        TakeBackUserDb();
    else [[maybe_unused]]
        const bool isDeleted = Database::Delete(ReplacedFile());
}

void DatabaseManager::TakeBackUserDb() const
{
    if (!Database::Move(ReplacedFile(), UserFile()))
        throw std::runtime_error("The player's progress can't be brought back.");
}

// Tries again to store what the disk refused earlier.
void DatabaseManager::TryToSave()
{
    // Both are flushed even if the first fails. The signal is only fired on a change: failing,
    // failing, working gives true, then false.
    const bool isGlobalSaved = _global.Flush(), isUserSaved = _user.Flush();
    const bool isFailing = !isGlobalSaved || !isUserSaved;
    if (std::exchange(_isDiskFailing, isFailing) != isFailing)
        _bus.Fire(SavingFailedSignal{.IsFailing = isFailing});
}

void DatabaseManager::SaveAll()
{
    _globalPrefs.ForceFlush();
    _userPrefs.ForceFlush();
    _global.Tidy();
    _user.Tidy();
}

void DatabaseManager::OnQuitting()
{
    _globalPrefs.ForceFlush();
    _userPrefs.ForceFlush();
    TryToSave();
    if (_isDiskFailing)
        _lifecycle.SetExitCode(1);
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
