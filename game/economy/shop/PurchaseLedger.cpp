/*
 * Records purchases in the device's database and adds their rewards to the player's progress,
 * which keeps its own list of transaction ids. Comparing the two shows what a progress still
 * lacks, what the server must still save and what must still be reported. Give() handles a new
 * purchase, and GiveMissing() repeats its second half for recorded ones. The flags IsSaved and
 * IsReported are set separately, and a record needs both before ForgetOldest() may drop it.
 */
#include "economy/shop/PurchaseLedger.h"

#include "app/persistence/DatabaseManager.h"
#include "app/persistence/Prefs.h"
#include "app/time/DateProvider.h"
#include "economy/RewardManager.h"
#include "engine/data/Json.h"

#include <algorithm>

namespace game {

namespace {

// The progress names the purchases that it contains. Both the device and the progress remember a purchase, so
// that none is lost or given twice if the game is killed between the writes to their two files.
constexpr std::string_view ProvidedKey = "provided_purchases";
// More than a store ever has unconfirmed.
constexpr std::size_t MostRemembered = 50;

std::vector<std::string> ReadProvided(const UserPrefs& prefs)
{
    // A missing list and one that can't be parsed both count as empty.
    const auto ids = FromJson<std::vector<std::string>>(prefs.GetString(ProvidedKey, "[]"), ProvidedKey);
    return ids ? *ids : std::vector<std::string>();
}

} // namespace

// Doesn't ask whether the purchase was given before, so check HasGiven() first: a repeated call
// adds the rewards again. The device's record comes before the progress. After a kill between the
// two, HasGiven() still returns false and the purchase can be made good.
void PurchaseLedger::Give(const std::string& transactionId, const std::vector<Reward>& rewards)
{
    const Stored<Purchase> purchase = _databaseManager.Global().Replace(Purchase{
        .TransactionId = transactionId, .Time = FormatDate(_dateProvider.Now()), .Rewards = rewards});
    AddToProgress(*purchase);
    // Saves the rewards together with the purchase's id, so that a kill can't leave one without the other.
    _userPrefs.ForceFlush();
    ForgetOldest();
}

void PurchaseLedger::AddToProgress(const Purchase& purchase)
{
    for (const Reward& reward : purchase.Rewards)
        _rewardManager.GiveReward(reward, {}, Grant::Unclaimed);
    std::vector<std::string> provided = ReadProvided(_userPrefs);
    // Drops the oldest id to make room, which keeps the list at 50.
    if (provided.size() >= MostRemembered)
        provided.erase(provided.begin());
    provided.push_back(purchase.TransactionId);
    _userPrefs.SetString(ProvidedKey, ToJson(provided));
}

void PurchaseLedger::ForgetOldest()
{
    Database& device = _databaseManager.Global();
    const std::vector<Stored<Purchase>> purchases = device.All<Purchase>();
    // Looks at the records beyond the newest 50: of 53, those at 0, 1 and 2. One that is unsaved
    // or unreported stays, however old it is, so there can be more than 50.
    for (std::size_t i = 0; i + MostRemembered < purchases.size(); ++i)
        if (purchases[i]->IsSaved && purchases[i]->IsReported)
            device.Remove(purchases[i]);
}

bool PurchaseLedger::IsInProgress(const std::string& transactionId) const
{
    const std::vector<std::string> provided = ReadProvided(_userPrefs);
    return std::ranges::find(provided, transactionId) != provided.end();
}

bool PurchaseLedger::HasGiven(const std::string& transactionId) const
{
    const Stored<Purchase> purchase = _databaseManager.Global().Find<Purchase>(transactionId);
    // A saved purchase counts even if the present progress doesn't name it, because the server's
    // progress has its rewards.
    return (purchase && purchase->IsSaved) || IsInProgress(transactionId);
}

bool PurchaseLedger::IsStored() const
{
    return _databaseManager.Global().Flush() && _databaseManager.User().Flush();
}

void PurchaseLedger::GiveMissing()
{
    for (const Stored<Purchase>& purchase : _databaseManager.Global().All<Purchase>())
        if (!HasGiven(purchase->TransactionId))
            AddToProgress(*purchase);
}

std::vector<std::string> PurchaseLedger::FindUnsaved() const
{
    std::vector<std::string> unsaved;
    for (const Stored<Purchase>& purchase : _databaseManager.Global().All<Purchase>())
        if (!purchase->IsSaved && IsInProgress(purchase->TransactionId))
            unsaved.push_back(purchase->TransactionId);
    return unsaved;
}

// Takes the ids that FindUnsaved() returned for the progress that was sent. A purchase given while
// the save was under way isn't among them and stays unsaved. Ids whose record has gone are
// skipped.
void PurchaseLedger::OnSaved(const std::vector<std::string>& transactionIds)
{
    Database& device = _databaseManager.Global();
    for (const std::string& id : transactionIds)
        if (const Stored<Purchase> purchase = device.Find<Purchase>(id))
            device.Change(purchase, [](Purchase& saved) { saved.IsSaved = true; });
}

std::vector<Purchase> PurchaseLedger::FindUnreported() const
{
    std::vector<Purchase> unreported;
    // A purchase that was recorded but hasn't reached the progress isn't reported yet.
    for (const Stored<Purchase>& purchase : _databaseManager.Global().All<Purchase>())
        if (!purchase->IsReported && HasGiven(purchase->TransactionId))
            unreported.push_back(*purchase);
    return unreported;
}

void PurchaseLedger::OnReported(const std::string& transactionId)
{
    Database& device = _databaseManager.Global();
    if (const Stored<Purchase> purchase = device.Find<Purchase>(transactionId))
        device.Change(purchase, [](Purchase& reported) { reported.IsReported = true; });
}

void PurchaseLedger::Clear()
{
    Database& device = _databaseManager.Global();
    for (const Stored<Purchase>& purchase : device.All<Purchase>())
        device.Remove(purchase);
}

} // namespace game
