/*
 * Keeps two counters in the player's prefs, the present version and the last one the server has,
 * and reads them from there at each call.
 */
#include "economy/InventoryVersion.h"

#include "app/persistence/Prefs.h"

#include <algorithm>

namespace game {

namespace {

constexpr std::string_view Key = "InventoryVersion", SavedKey = "SavedInventoryVersion";
// Higher values can only come from a damaged save.
constexpr std::int64_t LastVersion = 1ll << 53;

} // namespace

std::int64_t InventoryVersion::Get() const
{
    return std::clamp<std::int64_t>(_userPrefs.GetLong(Key), 0, LastVersion);
}

void InventoryVersion::Set(std::int64_t version)
{
    _userPrefs.SetLong(Key, version);
}

std::int64_t InventoryVersion::GetSaved() const
{
    // With no saved entry both getters agree, so nothing looks unsent.
    return _userPrefs.GetLong(SavedKey, Get());
}

void InventoryVersion::SetSaved(std::int64_t version)
{
    _userPrefs.SetLong(SavedKey, version);
}

} // namespace game
