/*
 * Keeps the ids of the device and the account and the access token in memory, and mirrors them in
 * the global preferences. Initialize() reads them back at the start. After that, new tokens and
 * new account ids are written to both places, the token only in the form that Secrets gives it. A
 * login counts while there is a token whose expiry hasn't passed.
 */
#include "online/ServerPlayerModel.h"

#include "app/logging/LogService.h"
#include "app/persistence/Prefs.h"
#include "app/time/DateProvider.h"
#include "engine/Log.h"
#include "engine/data/Digest.h"
#include "engine/data/Guid.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"

namespace game {

namespace {

constexpr std::string_view DeviceIdKey = "android_server_id";
constexpr std::string_view AccountIdKey = "accountId";
constexpr std::string_view AccessTokenKey = "accessToken";
constexpr std::string_view AccessTokenExpiryKey = "accessTokenExpiry";

} // namespace

void ServerPlayerModel::Initialize()
{
    // Must come before the token is read: Reveal() below and Hide() in SetTokens() need it.
    _secrets.emplace(_folders.Data / "secrets.key");
    ReadDeviceId();
    _hashDeviceId = Sha512(_deviceId);
    const std::string accountId = _globalPrefs.GetString(AccountIdKey);
    if (accountId.empty())
        GenerateNewAccountId();
    else
        SetAccountId(accountId);
    _accessToken = _secrets->Reveal(_globalPrefs.GetString(AccessTokenKey));
    // A missing date counts as expired.
    _accessTokenExpiry = ParseDate(_globalPrefs.GetString(AccessTokenExpiryKey)).value_or(Date());
}

void ServerPlayerModel::ReadDeviceId()
{
    _deviceId = _globalPrefs.GetString(DeviceIdKey);
    if (!_deviceId.empty())
        return;
    // Stored once, so the id stays the same even if the device reports another one later.
    _deviceId = "df_" + _device.Id();
    _globalPrefs.SetString(DeviceIdKey, _deviceId);
}

bool ServerPlayerModel::IsLoggedIn() const
{
    // A token is still valid at the very moment of its expiry.
    return !_accessToken.empty() && _accessTokenExpiry >= _dateProvider.Now();
}

void ServerPlayerModel::GenerateNewAccountId()
{
    SetAccountId(MakeGuid());
    _globalPrefs.SetString(AccountIdKey, _accountId);
    Log::I("ServerPlayerModel", "Created a new account id: {}", _accountId);
}

// Changes only the memory and the crash reports. GenerateNewAccountId() and SetTokens() store the
// id themselves.
void ServerPlayerModel::SetAccountId(std::string_view id)
{
    _accountId = id;
    _logService.Crashes().SetFact("Player", _accountId);
}

void ServerPlayerModel::SetTokens(std::string_view accountId, std::string_view accessToken, Date expiry)
{
    SetAccountId(accountId);
    _accessToken = accessToken;
    _accessTokenExpiry = expiry;
    _globalPrefs.SetString(AccountIdKey, accountId);
    _globalPrefs.SetString(AccessTokenKey, _secrets->Hide(accessToken));
    _globalPrefs.SetString(AccessTokenExpiryKey, FormatDate(expiry));
}

void ServerPlayerModel::RemoveTokensFromCache()
{
    _accessToken.clear();
    _accessTokenExpiry = {};
    _globalPrefs.Delete(AccessTokenKey);
    _globalPrefs.Delete(AccessTokenExpiryKey);
}

} // namespace game
