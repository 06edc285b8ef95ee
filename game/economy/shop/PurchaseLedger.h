#pragma once

#include "economy/Reward.h"
#include "engine/container/Inject.h"

#include <string>
#include <vector>

namespace game {

class DatabaseManager;
class DateProvider;
class RewardManager;
class UserPrefs;

// A purchase on this device. It outlives the player's progress.
struct Purchase {
    // The store's id.
    std::string TransactionId = key("transaction_id");
    // When the player got it, as the server writes dates.
    std::string Time = column("time");
    std::vector<Reward> Rewards = column("rewards");
    // The server has a progress with these rewards.
    bool IsSaved = column("is_saved");
    // The server has answered to the report of the purchase.
    bool IsReported = column("is_reported");
};

// Hands out what was paid for, once for each purchase, and remembers that on the device. So a purchase that
// the server doesn't know yet isn't lost when another progress replaces the player's.
class PurchaseLedger {
public:
    // Adds the rewards to what the player owns, unclaimed.
    void Give(const std::string& transactionId, const std::vector<Reward>& rewards);
    // Whether the player has got that purchase, in this progress or in an earlier one.
    bool HasGiven(const std::string& transactionId) const;
    // False while the disk doesn't take what was given: then only the store still knows for certain that the
    // player has paid.
    [[nodiscard]] bool IsStored() const;

    // Adds the purchases that neither the present progress nor, as far as this device knows, the server's
    // has. Call this while a new progress is filled. If the server's answer to the last save was lost and the
    // player has then gone on with another device, he gets a purchase twice rather than never.
    void GiveMissing();
    // Purchases in the present progress that the server doesn't have yet. Tell OnSaved() when it has them.
    std::vector<std::string> FindUnsaved() const;
    void OnSaved(const std::vector<std::string>& transactionIds);

    // Purchases of which the server hasn't been told yet, the oldest first.
    std::vector<Purchase> FindUnreported() const;
    void OnReported(const std::string& transactionId);

    // Forgets all purchases: the device has another player from now on.
    void Clear();

private:
    bool IsInProgress(const std::string& transactionId) const;
    void AddToProgress(const Purchase& purchase);
    void ForgetOldest();

    DatabaseManager& _databaseManager = inject;
    DateProvider& _dateProvider = inject;
    RewardManager& _rewardManager = inject;
    UserPrefs& _userPrefs = inject;
};

} // namespace game
