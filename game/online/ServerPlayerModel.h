#pragma once

#include "engine/Forward.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/data/Date.h"
#include "engine/storage/Secrets.h"

#include <optional>
#include <string>
#include <string_view>

namespace game {

class DateProvider;
class GlobalPrefs;
class LogService;

// The player's identity for the server: a device, its account, and a token that proves for a while that the
// server knows both. All of it stays on the device when the player's progress is deleted.
class ServerPlayerModel : public Initializable {
public:
    void Initialize() override;

    const std::string& DeviceId() const { return _deviceId; }
    // Hash of the device's id, by which the server checks that the id is genuine.
    const std::string& HashDeviceId() const { return _hashDeviceId; }
    // The game makes one itself; the server may give it another one at a login.
    const std::string& AccountId() const { return _accountId; }

    bool IsLoggedIn() const;
    // Empty without a login.
    const std::string& AccessToken() const { return _accessToken; }
    std::string BearerToken() const { return _accessToken.empty() ? "" : "Bearer " + _accessToken; }

    void GenerateNewAccountId();
    void SetTokens(std::string_view accountId, std::string_view accessToken, Date expiry);
    // Deletes the access token but keeps the account's id.
    void RemoveTokensFromCache();

private:
    void ReadDeviceId();
    void SetAccountId(std::string_view id);

    DateProvider& _dateProvider = inject;
    Device& _device = inject;
    Folders& _folders = inject;
    GlobalPrefs& _globalPrefs = inject;
    LogService& _logService = inject;

    std::optional<Secrets> _secrets;
    std::string _deviceId;
    std::string _hashDeviceId;
    std::string _accountId;
    std::string _accessToken;
    Date _accessTokenExpiry;
};

} // namespace game
