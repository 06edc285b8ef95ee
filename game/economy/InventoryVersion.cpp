#include "economy/InventoryVersion.h"

#include "app/persistence/Prefs.h"

namespace game {

namespace {

constexpr std::string_view Key = "InventoryVersion";

} // namespace

std::int64_t InventoryVersion::Get() const
{
    return _userPrefs.GetLong(Key);
}

void InventoryVersion::Set(std::int64_t version)
{
    _userPrefs.SetLong(Key, version);
    _userPrefs.FlushSoon();
}

} // namespace game
