#pragma once

#include "economy/InventorySignals.h"
#include "engine/Inject.h"

#include <functional>
#include <string>

namespace game {

using namespace engine;

class InventoryVersion;
class UserPrefs;

// An unclaimed grant is the player's at once, but is neither seen nor spent until the presentation that shows
// it claims it.
enum class Grant { Claimed, Unclaimed };

// How much the player has of one thing. What is unclaimed is only remembered until the game ends: at the next
// start all is the player's to spend.
class CountableInventoryItem {
public:
    // Nobody has more of anything.
    static constexpr int MostAmount = 1'000'000'000;

    using OnChanged = std::function<void(const AmountChange&)>;

    void Initialize(std::string saveKey, int initialAmount, OnChanged onChanged);

    // With what is unclaimed.
    int Get() const { return _amount; }
    int GetClaimedAmount() const { return _amount - _unclaimed; }
    bool HaveEnough(int amount) const { return GetClaimedAmount() >= amount; }
    int GetNeededAmount(int amount) const { return HaveEnough(amount) ? 0 : amount - GetClaimedAmount(); }

    void Increment(int amount, Grant grant = Grant::Claimed);
    // Takes what there is, if that is less, but nothing that is unclaimed.
    void Decrement(int amount);
    // An amount that was granted unclaimed. More than that is refused, with a line in the log.
    void Claim(int amount);
    // For those who decide from outside what the player has, like the server. Nothing stays unclaimed, and
    // nobody is told.
    void Set(int amount);

private:
    void CheckAmount(int amount) const;
    void Save(int amount);

    InventoryVersion& _version = inject;
    UserPrefs& _userPrefs = inject;

    std::string _saveKey;
    OnChanged _onChanged;
    int _amount = 0;
    int _unclaimed = 0;
};

} // namespace game
