#pragma once

#include "engine/Forward.h"
#include "engine/Hooks.h"
#include "engine/Inject.h"
#include "engine/Task.h"
#include "engine/device/CrashReport.h"
#include "engine/device/LogFiles.h"

#include <filesystem>
#include <optional>

namespace engine {
class Device;
class HttpClient;
struct Folders;
struct HttpRequest;
} // namespace engine

namespace game {

struct ApplicationFocusChangedSignal;
struct BuildData;

// Writes the log to files, its last lines also to the report of a crash, and sends the files to those who
// help the player.
class LogService : public Initializable {
public:
    void Initialize() override;

    // The request says where to and who sends them. True when they were sent, whatever the server answered;
    // false also while they are being sent already.
    Task<bool> SendLogs(HttpRequest request);
    // Puts them into an archive that the player can give to somebody. False also while they are being sent.
    Task<bool> SaveLogs(std::filesystem::path archive);

    // For the facts that a report begins with.
    CrashReport& Crashes() { return *_crashReport; }

private:
    Task<bool> PackLogs(std::filesystem::path archive);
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
