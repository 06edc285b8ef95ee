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

// Checks whether the device reaches the internet, once a minute and when the player comes back, and fires
// InternetConnectivityStatusChangedSignal when that changes. Always offline if BuildData has no
// ConnectivityCheck.
class InternetConnectivity : public Initializable, public Tickable {
public:
    void Initialize() override;
    void Tick() override;

    // Last known state.
    bool IsOnline() const { return _isOnline; }
    Task<bool> Check(std::chrono::seconds timeout);

private:
    void OnFocusChanged(const ApplicationFocusChangedSignal& signal);
    Task<> CheckOnReturn();
    void SetOnline(bool isOnline);

    BuildData& _buildData = inject;
    HttpClient& _http = inject;
    LogService& _logService = inject;
    SignalBus& _bus = inject;

    static constexpr Seconds CheckInterval = 60s;
    // Time since the last check. Begins at the interval, so that the game checks at once.
    Seconds _elapsedTime = CheckInterval;
    bool _isOnline = false;
};

} // namespace game
