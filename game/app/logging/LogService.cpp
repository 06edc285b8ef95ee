/*
 * Keeps the log files and, on request, packs them into an archive and posts it. Initialize() must
 * come first, since the other methods use the files it opens. SendLogs() goes through SaveLogs()
 * and PackLogs(), and the flag _isSending, which they share, turns away a second call while one is
 * packing or sending.
 */
#include "app/logging/LogService.h"

#include "app/BuildData.h"
#include "app/Signals.h"
#include "engine/Frame.h"
#include "engine/container/SignalBus.h"
#include "engine/data/Archive.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"
#include "engine/net/HttpClient.h"

#include <future>

namespace game {

namespace {

// Sets a flag while the log is packed or sent, and resets it even after an exception.
class Sending {
public:
    explicit Sending(bool& isSending) : _isSending(isSending) { _isSending = true; }
    ~Sending() { _isSending = false; }
    // A copy would reset the flag while the other is still at work.
    Sending(const Sending&) = delete;
    Sending& operator=(const Sending&) = delete;

private:
    bool& _isSending;
};

} // namespace

void LogService::Initialize()
{
    LogOutput::SetMinimumLevel(LogLevel::Info);
    _files.emplace(_folders.Data / "Logs", _clock);
    _crashReport.emplace(_files->Folder());
    _bus.Subscribe(this, &LogService::OnFocusChanged);
}

void LogService::BeginAnew()
{
    _files->Prune();
    Log::I("INIT", "{}-{}", _buildData.Version, _device.Model());
}

void LogService::OnFocusChanged(const ApplicationFocusChangedSignal& signal)
{
    Log::I(signal.IsFocused ? "Game is resumed." : "Game is paused.");
}

Task<bool> LogService::SendLogs(HttpRequest request)
{
    const std::filesystem::path archive = _folders.Cache / "Logs.zip";
    // Leave the archive if this fails: another call may be sending it.
    if (!co_await SaveLogs(archive))
        co_return false;
    // The guard in SaveLogs() has ended with it. This one covers the sending and the removal of
    // the archive, whose path is the same for each call.
    const Sending sending(_isSending);
    request.Method = HttpMethod::Post;
    request.File = {.Field = "files", .Path = archive};
    const HttpResponse response = co_await _http.Send(std::move(request));
    // An answer with a bad status is logged here too, but the result is still false.
    if (response.HasAnswer())
        Log::D("Sent logs: " + response.Body);
    else
        Log::W("Logs", "They can't be sent: {}", response.Error);
    std::error_code ignored;
    std::filesystem::remove(archive, ignored);
    co_return response.IsGood();
}

Task<bool> LogService::SaveLogs(std::filesystem::path archive)
{
    if (_isSending) {
        Log::W("Logs", "They are being sent already.");
        co_return false;
    }
    const Sending sending(_isSending);
    // Fired before the files are paused, so that what listeners log can still get into the
    // archive.
    _bus.Fire(WillSendLogsSignal());
    co_return co_await PackLogs(std::move(archive));
}

// Nothing is written to the files meanwhile; new lines wait in memory.
Task<bool> LogService::PackLogs(std::filesystem::path archive)
{
    _files->Pause();
    std::future<bool> packing =
        std::async(std::launch::async, [folder = _files->Folder(), archive = std::move(archive)] {
            return Archive::Pack(folder, archive);
        });
    co_await Until([&] { return packing.wait_for(0s) == std::future_status::ready; });
    // Comes before get(), which rethrows an exception of the packing and would leave the files
    // paused.
    _files->Resume();
    co_return packing.get();
}

} // namespace game
