/*
 * Keeps one amount that the player owns, in memory and in UserPrefs. _amount includes unclaimed
 * grants and is what gets saved, while _unclaimed lives only in memory. Most changes go through
 * Save(), which also raises the inventory version; Refill() uses Store() to leave the version
 * alone. Initialize() must come first, as it sets the key and the callback that the other methods
 * use.
 */
#include "economy/CountableInventoryItem.h"

#include "app/persistence/Prefs.h"
#include "economy/InventoryVersion.h"
#include "engine/Log.h"

#include <algorithm>

namespace game {

namespace {

constexpr std::string_view CountableInventoryItemTag = "Inventory";

} // namespace

void CountableInventoryItem::Initialize(std::string saveKey, int initialAmount, OnChanged onChanged)
{
    _saveKey = std::move(saveKey);
    _onChanged = std::move(onChanged);
    // A later version of the game may begin with another amount, but not for this player.
    if (!_userPrefs.ContainsKey(_saveKey))
        _userPrefs.SetInt(_saveKey, initialAmount);

    const int saved = _userPrefs.GetInt(_saveKey, initialAmount);
    _amount = std::clamp(saved, 0, MostAmount);
    if (_amount != saved)
        Log::E(CountableInventoryItemTag, "{} was {}, which nobody can have.", _saveKey, saved);
}

void CountableInventoryItem::Increment(int amount, Grant grant)
{
    CheckAmount(amount);
    // Limits what is added, not the sum, so the int can't overflow. With 999,999,900 owned, a
    // grant of 500 adds 100.
    const int added = std::min(amount, MostAmount - _amount);
    if (grant == Grant::Unclaimed)
        _unclaimed += added;
    Save(_amount + added);

    // An unclaimed grant is reported in total amounts, a claimed one in claimed amounts. With 2000
    // claimed and 100 unclaimed, a claimed grant of 50 reports 2000 to 2050, although 2150 are
    // owned.
    const int now = grant == Grant::Unclaimed ? _amount : GetClaimedAmount();
    _onChanged({.OldValue = now - added, .NewValue = now, .Claimed = grant == Grant::Claimed});
}

void CountableInventoryItem::Refill(int amount)
{
    CheckAmount(amount);
    const int before = GetClaimedAmount();
    Store(_amount + std::min(amount, MostAmount - _amount));
    _onChanged({.OldValue = before, .NewValue = GetClaimedAmount()});
}

void CountableInventoryItem::Decrement(int amount)
{
    CheckAmount(amount);
    const int before = GetClaimedAmount();
    // Taking at most the claimed part keeps _amount from falling below _unclaimed.
    Save(_amount - std::min(amount, before));
    _onChanged({.OldValue = before, .NewValue = GetClaimedAmount()});
}

void CountableInventoryItem::Claim(int amount)
{
    CheckAmount(amount);
    if (amount > _unclaimed) {
        Log::E("Amount to be claimed must be equal or less than _unclaimed amount");
        return;
    }
    // Nothing is saved here, because the stored amount has included the grant since Increment().
    const int before = GetClaimedAmount();
    _unclaimed -= amount;
    _onChanged({.OldValue = before, .NewValue = GetClaimedAmount()});
}

void CountableInventoryItem::Set(int amount)
{
    CheckAmount(amount);
    // Grants made before the replacement are forgotten. A later Claim() for one of them finds too
    // little unclaimed and changes nothing.
    _unclaimed = 0;
    Save(std::min(amount, MostAmount));
}

void CountableInventoryItem::CheckAmount(int amount) const
{
    if (amount < 0)
        throw std::invalid_argument(
            fmt::format("{} inventory item value cannot be negative. Given: {}", _saveKey, amount));
}

void CountableInventoryItem::Save(int amount)
{
    Store(amount);
    _version.Increase();
}

void CountableInventoryItem::Store(int amount)
{
    _amount = amount;
    _userPrefs.SetInt(_saveKey, amount);
}

} // namespace game
