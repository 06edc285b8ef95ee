#pragma once

#include "app/persistence/NamedValues.h"
#include "engine/Hooks.h"
#include "engine/Inject.h"
#include "engine/device/Lifecycle.h"
#include "engine/storage/Database.h"

namespace game {

// Named values that are there again at the next start. Reading one costs a look into a table. They are
// written together: after the frame with the eleventh change, when the player turns away from the game and
// when it ends. So what belongs together and is set together is never torn. Without a database, as in most
// tests, they are only kept in memory.
class Prefs : public NamedValues, public Tickable, private LifecycleListener {
public:
    // Now, for what must not be lost whatever happens next.
    void ForceFlush();
    // With the next frame, together with all else that is set meanwhile.
    void FlushSoon();

    void Tick() override;

protected:
    ~Prefs() = default;

private:
    friend class DatabaseManager;

    // The table's name tells it from others in the same file.
    void Open(const Database& database, std::string_view table);
    // Forgets the values, written or not.
    void Close();

    void OnChanged() override { ++_unwrittenChanges; }
    void OnFocusChanged(bool isFocused) override;
    void OnQuitting() override { ForceFlush(); }

    Lifecycle* _lifecycle = inject;

    Database _database;
    std::string _table;
    int _unwrittenChanges = 0;
};

// Of the device: settings, accounts, the clock. They survive the loss of the player's progress.
class GlobalPrefs final : public Prefs {};

// Of the player. They go with the player's progress.
class UserPrefs final : public Prefs {};

} // namespace game
