#pragma once

#include "engine/Forward.h"
#include "engine/Types.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"

namespace game {

class LogService;
struct ApplicationFocusChangedSignal;
struct BuildData;

// Knows whether the device reaches the internet: it looks once a minute, and when the player comes back. A
// change is told by InternetConnectivityStatusChangedSignal. Where the build names no address to look for,
// nobody knows, and it counts as offline.
class InternetConnectivity : public Initializable, public Tickable {
public:
    void Initialize() override;
    void Tick() override;

    // Last known state.
    bool IsOnline() const { return _isOnline; }
    Task<bool> Check(std::chrono::seconds timeout);

private:
    void OnFocusChanged(const ApplicationFocusChangedSignal& signal);
    void SetOnline(bool isOnline);

    BuildData& _buildData = inject;
    HttpClient& _http = inject;
    LogService& _logService = inject;
    SignalBus& _bus = inject;

    // Time since the last check. Begins at the interval, so that the game checks at once.
    Seconds _elapsedTime = 60s;
    bool _isOnline = false;
};

} // namespace game
