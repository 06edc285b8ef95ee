/*
 * Asks one address over HTTP whether the device is online and tells the game when the answer
 * changes. Tick and a return of the focus both lead to Check, and its result goes through
 * SetOnline, which keeps the state for IsOnline() and for crash reports. Check can also be awaited
 * by a caller who needs a fresh answer.
 */
#include "online/InternetConnectivity.h"

#include "app/BuildData.h"
#include "app/Signals.h"
#include "app/logging/LogService.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/container/SignalBus.h"
#include "engine/net/HttpClient.h"
#include "online/OnlineSignals.h"

namespace game {

namespace {

constexpr std::string_view InternetConnectivityTag = "InternetConnectivity";
constexpr auto UsualTimeout = 10s;
// The player has just come back and may want something.
constexpr auto FocusTimeout = 2s;

} // namespace

void InternetConnectivity::Initialize()
{
    _bus.Subscribe(this, &InternetConnectivity::OnFocusChanged);
}

void InternetConnectivity::Tick()
{
    _elapsedTime += Time::UnscaledDelta();
    if (_elapsedTime <= CheckInterval)
        return;
    // Set back before the answer comes, or each further frame would start another check. A check
    // on return leaves it alone, so a timed one may follow soon after.
    _elapsedTime = 0s;
    Launch(Check(UsualTimeout));
}

void InternetConnectivity::OnFocusChanged(const ApplicationFocusChangedSignal& signal)
{
    if (signal.IsFocused)
        Launch(CheckOnReturn());
}

Task<> InternetConnectivity::CheckOnReturn()
{
    // Fires also if the device was online before, since Check gives the state and not the change.
    if (co_await Check(FocusTimeout))
        _bus.Fire(InternetConnectivityRestoredOnApplicationFocusSignal());
}

Task<bool> InternetConnectivity::Check(std::chrono::seconds timeout)
{
    if (_buildData.ConnectivityCheck.empty())
        co_return false;
    const HttpResponse answer = co_await _http.Send({.Address = _buildData.ConnectivityCheck,
                                                     .Timeout = timeout,
                                                     .Certificate = _buildData.ServerCertificate});
    Log::I(InternetConnectivityTag, "Internet check result: {}", answer.Status);
    if (!answer.HasAnswer())
        Log::E(InternetConnectivityTag, answer.Error);
    SetOnline(answer.IsGood());
    co_return _isOnline;
}

void InternetConnectivity::SetOnline(bool isOnline)
{
    if (isOnline != _isOnline)
        _bus.Fire(InternetConnectivityStatusChangedSignal{isOnline});
    _isOnline = isOnline;
    _logService.Crashes().SetFact("IsOnline", isOnline ? "True" : "False");
}

} // namespace game
