#pragma once

#include "engine/Forward.h"
#include "engine/container/Inject.h"
#include "online/OnlineSignals.h"

#include <optional>
#include <string_view>

namespace game {

class CommonModel;
class DateProvider;
class FeatureManager;
class InventoryVersion;
class LogUpload;
class PlayerInventoryModel;
struct ServerAdminCommand;

// The changes that the server can make. Each reads all that it needs before it changes anything.
class AdminChanges {
public:
    // Report of the change. Nothing, with a line in the log, if the command was refused.
    using Outcome = std::optional<AnalyticsAdminCommandSignal>;

    struct Kind {
        int Type;
        std::string_view Name;
        Outcome (AdminChanges::*Apply)(const ServerAdminCommand& command);
        // Whether all scenes have to be loaded anew for this change.
        bool RequiresReboot = true;
    };
    // Null where there is none of that type.
    static const Kind* Find(int type);

private:
    Outcome UpdateCoin(const ServerAdminCommand& command);
    Outcome UpdateMoney(const ServerAdminCommand& command);
    Outcome UpdateXP(const ServerAdminCommand& command);
    Outcome UpdateEnergy(const ServerAdminCommand& command);
    Outcome SetLevel(const ServerAdminCommand& command);
    Outcome UpdatePreLevelBooster(const ServerAdminCommand& command);
    Outcome UpdateInGameBooster(const ServerAdminCommand& command);
    Outcome SetUnlimitedPreLevelBooster(const ServerAdminCommand& command);
    Outcome CancelUnlimitedPreLevelBooster(const ServerAdminCommand& command);
    Outcome SendLogs(const ServerAdminCommand& command);

    CommonModel& _commonModel = inject;
    DateProvider& _dateProvider = inject;
    FeatureManager& _featureManager = inject;
    InventoryVersion& _inventoryVersion = inject;
    LogUpload& _logUpload = inject;
    PlayerInventoryModel& _inventory = inject;
};

} // namespace game
