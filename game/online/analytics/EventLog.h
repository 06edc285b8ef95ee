#pragma once

#include "engine/Forward.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/data/Json.h"
#include "engine/storage/LineFile.h"
#include "online/analytics/IAnalyticsService.h"
#include "online/analytics/IAttributionService.h"

#include <optional>

namespace game {

class GlobalPrefs;

// In place of services that collect events: writes what they would be told to "events.jsonl" beside the
// player's saves, a line for each event. Nothing leaves the device.
class EventLog : public Initializable, public IAnalyticsService, public IAttributionService {
public:
    void Initialize() override;

    void LogEvent(std::string_view name, const Parameters& parameters) override;
    // The id is made at the first start on a device.
    Task<Result<std::string>> GetAppInstanceId() override;

    void Start(std::string_view, std::string_view) override {}
    void SendEvent(std::string_view name, const Values& values) override;

private:
    void Write(std::string_view service, std::string_view name, Json parameters);

    Clock& _clock = inject;
    Folders& _folders = inject;
    GlobalPrefs& _globalPrefs = inject;

    std::optional<LineFile> _file;
};

} // namespace game
