#pragma once

#include "engine/Forward.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/device/CrashReport.h"
#include "engine/device/LogFiles.h"
#include "engine/tasks/Task.h"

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

// Writes the log to files, and its last lines also to crash reports. Sends the files to player support.
class LogService : public Initializable {
public:
    void Initialize() override;

    // Says which version of the game runs on which device, and deletes old files if there are too many.
    // Call this before all scenes are loaded, so that the log shows where the game begins anew.
    void BeginAnew();

    // Packs the log files and sends them with `request`. False if they can't be packed, are already being
    // packed or sent, or the server doesn't take them.
    Task<bool> SendLogs(HttpRequest request);
    // Packs the log files into `archive`. False if that fails or they are already being packed or sent.
    Task<bool> SaveLogs(std::filesystem::path archive);
    // Whether the log files are being packed or sent.
    bool IsSending() const { return _isSending; }

    // The report that is written if the game crashes. Services keep its facts up to date, such as the current
    // level.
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
