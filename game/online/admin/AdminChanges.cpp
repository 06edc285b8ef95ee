/*
 * Turns the text parameters of a server command into a change of the player's inventory or level,
 * or into an upload of logs. Find looks up a type number in a fixed table whose rows carry a
 * member function, and the caller invokes that function on its own AdminChanges. The changes read
 * their parameters through GetText, GetInt and GetBool and return nothing if one is missing or
 * malformed. Amounts that are added pass through Add, which keeps them in range. The signal that a
 * change returns isn't fired here; that is left to the caller.
 */
#include "online/admin/AdminChanges.h"

#include "app/time/DateProvider.h"
#include "board/data/ItemId.h"
#include "economy/CommonModel.h"
#include "economy/FeatureManager.h"
#include "economy/InventoryVersion.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/Log.h"
#include "online/LogUpload.h"
#include "online/admin/ServerAdminCommand.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <charconv>

namespace game {

namespace {

constexpr std::string_view AdminChangesTag = "AdminChanges";

// Ten years. More can only be a mistake.
constexpr int MostMinutes = 10 * 365 * 24 * 60;

// The key has to match exactly, including its case. If a key occurs twice, the first pair counts.
// The value is copied, so the result doesn't depend on how long the command lives.
std::optional<std::string> GetText(const ServerAdminCommand& command, std::string_view key)
{
    const auto pair = std::ranges::find(command.KeyValuePairs, key, &KeyValuePair::Key);
    if (pair != command.KeyValuePairs.end())
        return pair->Value;
    Log::E(AdminChangesTag, "Failed to get key {} from KeyValuePairs", key);
    return std::nullopt;
}

// The whole text has to be one decimal number. "-5" is accepted, while an empty text, "+5", " 5"
// and "5 " are refused, because from_chars skips neither spaces nor a plus sign.
std::optional<int> GetInt(const ServerAdminCommand& command, std::string_view key)
{
    const std::optional<std::string> text = GetText(command, key);
    if (!text)
        return std::nullopt;
    int number = 0;
    const char* const end = text->data() + text->size();
    const auto [stop, error] = std::from_chars(text->data(), end, number);
    // Both tests are needed. "12x" gives 12 without an error but stops before the x, and
    // 3000000000 is read to its end but doesn't fit into an int, which only the error shows.
    if (error == std::errc() && stop == end)
        return number;
    Log::E(AdminChangesTag, "Failed to cast {}", *text);
    return std::nullopt;
}

// Case doesn't matter, so "True" and "FALSE" are accepted. Other spellings such as "1" or "yes"
// are refused rather than taken for false.
std::optional<bool> GetBool(const ServerAdminCommand& command, std::string_view key)
{
    std::optional<std::string> text = GetText(command, key);
    if (!text)
        return std::nullopt;
    // The parameter is an unsigned char because tolower is undefined for negative values, which a
    // plain char can have for bytes outside ASCII.
    std::ranges::transform(*text, text->begin(), [](unsigned char c) { return std::tolower(c); });
    if (*text == "true" || *text == "false")
        return *text == "true";
    Log::E(AdminChangesTag, "Failed to cast {}", *text);
    return std::nullopt;
}

// The sum is formed in 64 bits, so it can't overflow before it is clamped. A negative change takes
// away, but not below zero: 5 with a change of -8 gives 0.
int Add(int amount, int change)
{
    return static_cast<int>(
        std::clamp<std::int64_t>(std::int64_t{amount} + change, 0, CountableInventoryItem::MostAmount));
}

// Finds the booster in `ids` by its name on the server.
template <std::size_t count>
std::optional<int> GetBooster(const std::string& name, const std::array<int, count>& ids,
                              std::string_view kind)
{
    // A name can be known to ItemId and still belong to another group of items. The search in
    // `ids` refuses those, so callers pass the inventory only ids of the group that they asked
    // for.
    const std::optional<int> id = ItemId::FindByServerName(name);
    if (id && std::ranges::find(ids, *id) != ids.end())
        return id;
    Log::E(AdminChangesTag, "Failed to determine type of the {} booster from admin command.", kind);
    return std::nullopt;
}

std::optional<int> GetPreLevelBooster(const std::string& name)
{
    return GetBooster(name, PlayerInventoryModel::PreLevelBoosterIds, "pre level");
}

// Adds the command's value for the key to the item.
AdminChanges::Outcome Update(CountableInventoryItem& item, const ServerAdminCommand& command,
                             std::string_view key, std::string_view name)
{
    // The report holds the change that was asked for, not what the clamp left of it. With 5 coins
    // and a change of -8 the player ends with 0, and the signal says -8.
    const std::optional<int> change = GetInt(command, key);
    if (!change)
        return std::nullopt;
    item.Set(Add(item.Get(), *change));
    return AnalyticsAdminCommandSignal{std::string(name), *change};
}

} // namespace

const AdminChanges::Kind* AdminChanges::Find(int type)
{
    // The numbers have gaps, so a row is found by its Type and not by its position. The array is
    // static because Find returns a pointer into it that has to stay valid after the call.
    static constexpr auto kinds = std::to_array<Kind>({
        {0, "UpdateCoinAdminCommand", &AdminChanges::UpdateCoin},
        {1, "SetLevelAdminCommand", &AdminChanges::SetLevel},
        {2, "UpdateEnergyAdminCommand", &AdminChanges::UpdateEnergy},
        {5, "UpdatePreLevelBoosterAdminCommand", &AdminChanges::UpdatePreLevelBooster},
        {6, "SetUnlimitedPreLevelBoosterAdminCommand", &AdminChanges::SetUnlimitedPreLevelBooster},
        {7, "CancelUnlimitedPreLevelBoosterAdminCommand", &AdminChanges::CancelUnlimitedPreLevelBooster},
        {8, "UpdateInGameBoosterAdminCommand", &AdminChanges::UpdateInGameBooster},
        {.Type = 9,
         .Name = "SendLogsAdminCommand",
         .Apply = &AdminChanges::SendLogs,
         .RequiresReboot = false},
        {12, "UpdateMoneyAdminCommand", &AdminChanges::UpdateMoney},
        {13, "UpdateXPAdminCommand", &AdminChanges::UpdateXP},
    });
    const auto* const kind = std::ranges::find(kinds, type, &Kind::Type);
    return kind != kinds.end() ? kind : nullptr;
}

// This change and the next two differ in the key under which the amount arrives: "count" for
// coins, "money" and "xp" for the others.
AdminChanges::Outcome AdminChanges::UpdateCoin(const ServerAdminCommand& command)
{
    return Update(_inventory.Coin, command, "count", "UpdateCoin");
}

AdminChanges::Outcome AdminChanges::UpdateMoney(const ServerAdminCommand& command)
{
    return Update(_inventory.Money, command, "money", "UpdateMoney");
}

AdminChanges::Outcome AdminChanges::UpdateXP(const ServerAdminCommand& command)
{
    return Update(_inventory.XP, command, "xp", "UpdateXP");
}

// With 3 owned and an energy of 2, the player gets 5 and a running refill keeps its time. If the
// command overwrites, the count starts from 0, so the player has 2 and a whole recharge period
// begins now.
AdminChanges::Outcome AdminChanges::UpdateEnergy(const ServerAdminCommand& command)
{
    const std::optional<int> energy = GetInt(command, "energy");
    const std::optional<bool> overwrites = GetBool(command, "overwrite");
    // Both values are read before this test, so a command that lacks both leaves a line in the log
    // for each.
    if (!energy || !overwrites)
        return std::nullopt;
    EnergyInventoryItem& owned = _inventory.Energy;
    // Full energy has no refill time yet.
    const Date nextRefill = *overwrites || owned.IsFull()
                                ? _dateProvider.Now() + _featureManager.EnergyRechargeDuration
                                : owned.GetRefillTime();
    // The refill time has to be worked out before this call, because it depends on whether the
    // energy was full before the change.
    owned.Set(Add(*overwrites ? 0 : owned.Get(), *energy), nextRefill);
    return AnalyticsAdminCommandSignal{"UpdateEnergy", *energy};
}

// Unless the command overwrites, the level can only rise: a player at 20 is refused 20 and 15 but
// gets 21. With overwriting, 15 is accepted too. A level below 1 is refused in both cases.
AdminChanges::Outcome AdminChanges::SetLevel(const ServerAdminCommand& command)
{
    const std::optional<int> level = GetInt(command, "level");
    const std::optional<bool> overwrites = GetBool(command, "overwrite");
    if (!level || !overwrites)
        return std::nullopt;
    const int current = _commonModel.CurrentLevelIndex();
    if (*level < 1) {
        Log::E(AdminChangesTag, "There is no level {}.", *level);
        return std::nullopt;
    }
    if (!*overwrites && *level <= current) {
        Log::I(AdminChangesTag, "SetLevelAdminCommand level is {} current level",
               *level == current ? "equal to" : "lower than");
        // The caller can't tell this from a malformed command and reports it as rejected as well.
        return std::nullopt;
    }
    _commonModel.SetCurrentLevelIndex(*level);
    _inventoryVersion.Increase();
    return AnalyticsAdminCommandSignal{"SetLevel", *level};
}

AdminChanges::Outcome AdminChanges::UpdatePreLevelBooster(const ServerAdminCommand& command)
{
    const std::optional<std::string> type = GetText(command, "type");
    const std::optional<int> count = GetInt(command, "count");
    // The name is looked up only if both parameters were read, so a missing count doesn't also
    // cause a line about an unknown booster.
    const std::optional<int> id = type && count ? GetPreLevelBooster(*type) : std::nullopt;
    if (!id)
        return std::nullopt;
    UnlimitedInventoryItem& booster = _inventory.PreLevelBooster(*id);
    booster.SetAmount(Add(booster.GetAmount(), *count));
    // The booster's name becomes part of the report's name, just as the command spelled it.
    return AnalyticsAdminCommandSignal{"UpdatePreLevelBooster_" + *type, *count};
}

AdminChanges::Outcome AdminChanges::UpdateInGameBooster(const ServerAdminCommand& command)
{
    const std::optional<std::string> type = GetText(command, "type");
    const std::optional<int> count = GetInt(command, "count");
    // The steps are those of UpdatePreLevelBooster, but the name is checked against the ids of the
    // in game boosters.
    const std::optional<int> id =
        type && count ? GetBooster(*type, PlayerInventoryModel::InGameBoosterIds, "in game") : std::nullopt;
    if (!id)
        return std::nullopt;
    CountableInventoryItem& booster = _inventory.InGameBooster(*id);
    booster.Set(Add(booster.Get(), *count));
    return AnalyticsAdminCommandSignal{"UpdateInGameBooster_" + *type, *count};
}

AdminChanges::Outcome AdminChanges::SetUnlimitedPreLevelBooster(const ServerAdminCommand& command)
{
    const std::optional<std::string> type = GetText(command, "type");
    const std::optional<int> minutes = GetInt(command, "duration");
    const std::optional<int> id = type && minutes ? GetPreLevelBooster(*type) : std::nullopt;
    if (!id)
        return std::nullopt;
    // Both ends are allowed: 0 minutes and 5256000 minutes, which is 10 * 365 * 24 * 60. The test
    // comes before the booster is touched, so a refused command changes nothing.
    if (*minutes < 0 || *minutes > MostMinutes) {
        Log::E(AdminChangesTag, "Nobody can have a booster for {} minutes.", *minutes);
        return std::nullopt;
    }
    _inventory.PreLevelBooster(*id).UnlimitedTime.Increment(*minutes);
    return AnalyticsAdminCommandSignal{"SetUnlimitedPreLevelBooster_" + *type, *minutes};
}

AdminChanges::Outcome AdminChanges::CancelUnlimitedPreLevelBooster(const ServerAdminCommand& command)
{
    const std::optional<std::string> type = GetText(command, "type");
    const std::optional<int> id = type ? GetPreLevelBooster(*type) : std::nullopt;
    if (!id)
        return std::nullopt;
    _inventory.PreLevelBooster(*id).UnlimitedTime.Deactivate();
    // There is no amount to report, so the signal carries -1. SendLogs does the same.
    return AnalyticsAdminCommandSignal{"CancelUnlimitedPreLevelBooster_" + *type, -1};
}

// This isn't a coroutine, so it can't wait for the upload and counts as done once that is
// launched. The waiting happens in ServerAdminCommandManager::ApplyAdminCommands, which recognizes
// this change by its RequiresReboot being false.
AdminChanges::Outcome AdminChanges::SendLogs(const ServerAdminCommand&)
{
    Launch(_logUpload.SendLogs());
    return AnalyticsAdminCommandSignal{"SendLogs", -1};
}

} // namespace game
