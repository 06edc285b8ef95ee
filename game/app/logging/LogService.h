#pragma once

#include "engine/Forward.h"
#include "engine/Hooks.h"
#include "engine/Inject.h"
#include "engine/Task.h"
#include "engine/device/CrashReport.h"
#include "engine/device/LogFiles.h"
#include "engine/net/HttpClient.h"

#include <optional>

namespace engine {
class Device;
struct Folders;
} // namespace engine

namespace game {

struct ApplicationFocusChangedSignal;
struct BuildData;

// Writes the log to files, the last lines also to the report of a crash, and sends them where the player
// needs help.
class LogService : public Initializable {
public:
    void Initialize() override;

    // All log files as a zip, with the address and headers of the request. True when it was sent, whatever
    // the server answered. A second call waits for the first one's end and sends again.
    Task<bool> SendLogs(HttpRequest request);

    // Facts that a report begins with: who plays, which level.
    CrashReport& Crashes() { return *_crashReport; }

private:
    void OnFocusChanged(const ApplicationFocusChangedSignal& signal);

    SignalBus& _bus = inject;
    BuildData& _buildData = inject;
    Clock& _clock = inject;
    Device& _device = inject;
    Folders& _folders = inject;
    HttpClient& _http = inject;

    std::optional<LogFiles> _files;
    std::optional<CrashReport> _crashReport;
    bool _isSending = false;
};

} // namespace game
