#pragma once

#include "economy/InventorySignals.h"
#include "engine/container/Inject.h"

#include <functional>
#include <string>

namespace game {

using namespace engine;

class InventoryVersion;
class UserPrefs;

// An unclaimed grant belongs to the player at once, but he neither sees nor spends it until the animation
// that shows it has claimed it.
enum class Grant { Claimed, Unclaimed };

// An amount of something that the player owns. At the next start of the game all unclaimed grants count as
// claimed.
class CountableInventoryItem {
public:
    // Larger amounts are reduced to this.
    static constexpr int MostAmount = 1'000'000'000;

    using OnChanged = std::function<void(const AmountChange&)>;

    void Initialize(std::string saveKey, int initialAmount, OnChanged onChanged);

    // Includes unclaimed grants.
    int Get() const { return _amount; }
    int GetClaimedAmount() const { return _amount - _unclaimed; }
    bool HaveEnough(int amount) const { return GetClaimedAmount() >= amount; }
    int GetNeededAmount(int amount) const { return HaveEnough(amount) ? 0 : amount - GetClaimedAmount(); }

    void Increment(int amount, Grant grant = Grant::Claimed);
    // Adds what comes back by itself. InventoryVersion stays, so that a device which only lies there never
    // seems to be ahead of the one that is played on.
    void Refill(int amount);
    // Takes away at most the claimed amount.
    void Decrement(int amount);
    // Claims what was granted unclaimed. If that is less than `amount`, it only logs an error.
    void Claim(int amount);
    // Replaces the amount, for example by the server's. All of it counts as claimed, and OnChanged isn't
    // called.
    void Set(int amount);

private:
    void CheckAmount(int amount) const;
    void Save(int amount);
    void Store(int amount);

    InventoryVersion& _version = inject;
    UserPrefs& _userPrefs = inject;

    std::string _saveKey;
    OnChanged _onChanged;
    int _amount = 0;
    int _unclaimed = 0;
};

} // namespace game
