/*
 * Holds values that a server sets for players, and answers lookups by key and build number.
 * Initialize() loads the JSON text stored by the last good fetch, then fetches anew if that is
 * due. An answer passes through Decrypt() and Load(), and only if both succeed are its text and
 * the time stored, so a failed fetch is tried again at the next start.
 */
#include "online/RemoteConfig.h"

#include "app/BuildData.h"
#include "app/persistence/Prefs.h"
#include "app/time/DateProvider.h"
#include "engine/Log.h"
#include "engine/data/Base64.h"
#include "engine/data/Cipher.h"
#include "engine/data/Json.h"
#include "engine/net/HttpClient.h"

#include <algorithm>
#include <cmath>

namespace game {

namespace {

constexpr std::string_view RemoteConfigTag = "RemoteConfig";

constexpr std::string_view JsonKey = "remote_config_json";
constexpr std::string_view LastFetchedKey = "remote_config_last_fetched";
constexpr std::chrono::hours FetchInterval(48);
constexpr auto FetchTimeout = 30s;
constexpr std::size_t LargestConfig = 1 << 20;

// The value stays raw JSON here because only ValueType tells how to read it, which Load() does.
struct ConfigurationItem {
    std::string Key = column("key");
    int MinBuildNo = column("minBuildNo");
    int MaxBuildNo = column("maxBuildNo");
    std::string ValueType = column("value_type");
    JsonText Value = column("value");
};

struct Configuration {
    std::vector<ConfigurationItem> Items = column("configuration");
};

} // namespace

void RemoteConfig::Initialize()
{
    // The stored text comes first, so that values apply before an answer arrives and also without
    // one.
    if (const std::string json = _userPrefs.GetString(JsonKey); !json.empty())
        Load(json);
    TryFetch();
}

// A last fetch in the future doesn't count: the clock was wrong then.
void RemoteConfig::TryFetch()
{
    const Date last = _userPrefs.GetDate(LastFetchedKey), now = _dateProvider.Now();
    // 47 hours after the last fetch nothing is sent, after 48 it is.
    if (last > now || last + FetchInterval <= now)
        Launch(Fetch());
}

Task<> RemoteConfig::Fetch()
{
    if (_buildData.ConfigurationServer.empty())
        co_return;
    const HttpResponse answer =
        co_await _http.Send({.Address = _buildData.ConfigurationServer + "prod/android.json",
                             .Timeout = FetchTimeout,
                             .LargestAnswer = LargestConfig,
                             .Certificate = _buildData.ServerCertificate});
    if (!answer.HasAnswer()) {
        Log::W(RemoteConfigTag, "Could not fetch remote config. {}", answer.Error);
        co_return;
    }
    if (answer.Body.empty()) {
        Log::W(RemoteConfigTag, "Data from remote config is empty.");
        co_return;
    }
    const std::optional<std::string> json = Decrypt(answer.Body);
    if (!json) {
        Log::W(RemoteConfigTag, "Could not decrypt remote config data.");
        co_return;
    }
    // Load() has to come before the text is stored, or an unreadable answer would replace the last
    // good one.
    if (!Load(*json))
        co_return;
    _userPrefs.SetString(JsonKey, *json);
    _userPrefs.SetDate(LastFetchedKey, _dateProvider.Now());
    Log::I(RemoteConfigTag, "Successfully fetched remote config. Key count: {}", _values.size());
}

std::optional<std::string> RemoteConfig::Decrypt(std::string_view encrypted) const
{
    const std::string_view lines = _buildData.ConfigurationKey;
    // Key and initialization vector stand in two lines. Without a newline find() gives npos, which
    // min() turns into the size, so that substr(end) doesn't throw.
    const std::size_t end = std::min(lines.find('\n'), lines.size());
    const auto key = FromBase64(lines.substr(0, end)), start = FromBase64(lines.substr(end));
    const auto data = FromBase64(encrypted);
    return key && start && data ? engine::Decrypt(*data, {.Key = *key, .InitializationVector = *start})
                                : std::nullopt;
}

// A key that isn't told any more keeps its value until the game ends.
bool RemoteConfig::Load(std::string_view json)
{
    auto configuration = FromJson<Configuration>(json, "The remote configuration");
    if (!configuration) {
        Log::E(RemoteConfigTag, configuration.Error());
        return false;
    }
    // Collected apart from _values, so that a fault in the tenth item doesn't leave the first nine
    // changed.
    std::map<std::string, Item, std::less<>> values;
    for (const ConfigurationItem& read : configuration->Items) {
        Item item{.MinBuildNo = read.MinBuildNo, .MaxBuildNo = read.MaxBuildNo};
        std::string fault;
        // The argument only picks T, its value isn't used. The result goes into `item`, an error
        // into `fault`.
        const auto readAs = [&]<class T>(T) {
            if (Result<T> value = FromJson<T>(read.Value.Text, read.Key))
                item.Value = std::move(*value);
            else
                fault = value.Error();
        };
        if (read.ValueType == "number") {
            readAs(0.0f);
        } else if (read.ValueType == "string") {
            readAs(std::string());
        } else if (read.ValueType == "json") {
            item.Value = read.Value;
        } else {
            Log::W(RemoteConfigTag, "Unknown type received from remote config. key was {}, type was {}.",
                   read.Key, read.ValueType);
            // An unknown type costs only its own item, while an unreadable value rejects the whole
            // text.
            continue;
        }
        if (!fault.empty()) {
            Log::E(RemoteConfigTag, fault);
            return false;
        }
        // Of several items with the same key the last one wins.
        values[read.Key] = std::move(item);
    }
    for (auto& [key, item] : values)
        _values[key] = std::move(item);
    return true;
}

const RemoteConfig::Item* RemoteConfig::Find(std::string_view key) const
{
    const auto found = _values.find(key);
    if (found == _values.end())
        return nullptr;
    const Item& item = found->second;
    const int build = _buildData.BuildNumber;
    // A MaxBuildNo of 0 switches off MinBuildNo as well. Otherwise both ends count: build 100 is
    // within 100 to 120, but not within 1 to 99.
    return item.MaxBuildNo == 0 || (item.MinBuildNo <= build && build <= item.MaxBuildNo) ? &item : nullptr;
}

int RemoteConfig::GetInt(std::string_view key, int otherwise) const
{
    const float value = GetFloat(key, static_cast<float>(otherwise));
    // Casting a float beyond the range of int is undefined, and 2e9 lies just below its end,
    // 2147483647. NaN fails the comparison too and so gives `otherwise`.
    return std::abs(value) < 2e9f ? static_cast<int>(value) : otherwise;
}

} // namespace game
