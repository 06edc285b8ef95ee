/*
 * Passes the game's analytics signals on to the analytics service as named events, and adds events
 * for the installation and for the time spent. Initialize has to run first, as it makes the
 * subscriptions; without a service it does nothing. SendEvent adds the common values of
 * AnalyticsBase and converts the JSON to the types that the service takes. Tick and the changes of
 * focus share one time stamp, from which SendSessionEvent works out how long the player has been
 * there since the last session event.
 */
#include "online/analytics/AnalyticsEventReporter.h"

#include "app/Signals.h"
#include "app/logging/LogService.h"
#include "app/persistence/Prefs.h"
#include "app/startup/SceneManager.h"
#include "economy/CommonModel.h"
#include "engine/Enumerators.h"
#include "engine/Log.h"
#include "engine/container/SignalBus.h"
#include "engine/device/Clock.h"
#include "engine/device/Device.h"
#include "engine/device/Hardware.h"
#include "online/analytics/IAnalyticsService.h"

#include <nlohmann/json.hpp>

namespace game {

namespace {

constexpr std::string_view AnalyticsEventReporterTag = "AnalyticsEventReporter";

constexpr std::string_view FirstInstallEventKey = "FirstInstallEventKey";
constexpr auto SessionEventInterval = 30s;
constexpr std::size_t LongestGraphicsVersion = 90;

// Integers have to be tested before numbers in general, because is_number is true for them too and
// would turn 5 into 5.0. Booleans become 0 or 1. Null, arrays and objects reach the end and are
// sent as a fixed text, so the rest of the event still goes out.
IAnalyticsService::Value TransformParameter(const std::string& name, const Json& value)
{
    if (value.is_string())
        return value.get<std::string>();
    if (value.is_boolean())
        return std::int64_t(value.get<bool>());
    if (value.is_number_integer())
        return value.get<std::int64_t>();
    if (value.is_number())
        return value.get<double>();
    Log::E(AnalyticsEventReporterTag, "Event param value is null, key: {}", name);
    return "UNKNOWN_VALUE";
}

void LogEvent(std::string_view name, const Json& parameters)
{
    // Spares the work of building the text when nobody would see it.
    if (!LogOutput::IsWanted(LogLevel::Debug))
        return;
    std::string text = fmt::format("Sending event -{}- with parameters:\n", name);
    // By default dump throws on text that isn't valid UTF-8. Replacing the bad bytes keeps a log
    // line from stopping the event.
    for (const auto& [key, value] : parameters.items())
        text += fmt::format("{}: {} | ", key, value.dump(-1, ' ', false, Json::error_handler_t::replace));
    Log::D(AnalyticsEventReporterTag, std::string_view(text));
}

} // namespace

template <class... Signals> void AnalyticsEventReporter::Subscribe()
{
    // Report is overloaded, so the signal's type can't be deduced from its name. It is given
    // explicitly and picks the overload. A new signal therefore needs a Report of its own and a
    // place in the list in Initialize.
    const auto subscribe = [this]<class Signal>(void (AnalyticsEventReporter::*report)(const Signal&)) {
        _bus.Subscribe(this, report);
    };
    (subscribe.template operator()<Signals>(&AnalyticsEventReporter::Report), ...);
}

void AnalyticsEventReporter::Initialize()
{
    if (_service == nullptr)
        return;
    _enableSessionEventCounter = true;
    // The first session event measures from here, so it leaves out the time before this call.
    _lastSessionSignalSentTime = _clock.SinceBoot();
    _bus.Subscribe(this, &AnalyticsEventReporter::OnApplicationFocusChanged);
    // Comes before the subscriptions below, so on the first start the install event precedes the
    // events that those signals cause.
    SendInstallEventIfNecessary();
    Subscribe<AnalyticsAdminCommandSignal, AnalyticsBetChangeSignal, AnalyticsBoosterUseSignal,
              AnalyticsCityTourOpenSignal, AnalyticsCoinSpendSignal, AnalyticsDiceAndCookBetChangedSignal,
              AnalyticsDiceAndCookInfoSignal, AnalyticsDiceAndCookOpenedSignal,
              AnalyticsDiceAndCookRollSignal, AnalyticsEgoSignal, AnalyticsEnhancedUse,
              AnalyticsEpisodeCompleteSignal, AnalyticsFPSSignal, AnalyticsGiftClaimSignal,
              AnalyticsIconicTastesCompleteSignal, AnalyticsLevelEndRewardSignal, AnalyticsLevelEndSignal,
              AnalyticsLevelStartSignal, AnalyticsLevelsCompleteSignal, AnalyticsLiveOpsPopupOpen,
              AnalyticsLiveopsClaimSignal, AnalyticsLiveopsEnterSignal, AnalyticsLiveopsFinishSignal,
              AnalyticsOpenFromNotificationSignal, AnalyticsOutOfEnergySignal, AnalyticsPurchaseFailSignal,
              AnalyticsPurchaseSuccessSignal, AnalyticsRefreshProgressSignal, AnalyticsSettingsSignal,
              AnalyticsShopSignal, AnalyticsSupportSignal, AnalyticsTileUnlockSignal,
              ChefsJourneyRankUpSignal>();
    Launch(SetUserPseudoId());
}

// Initialize launches this only if there is a service, so `_service` isn't tested again. Events
// don't wait for the id, and if it can't be had, only the model and the crash reports go without
// it.
Task<> AnalyticsEventReporter::SetUserPseudoId()
{
    const Result<std::string> id = co_await _service->GetAppInstanceId();
    if (!id) {
        Log::E(AnalyticsEventReporterTag, "The service doesn't name the player: {}", id.Error());
        co_return;
    }
    _commonModel.SetAnalyticsUserPseudoId(*id);
    _logService.Crashes().SetFact("UserPseudoId", *id);
    Log::I(AnalyticsEventReporterTag, "User pseudo id: {}", *id);
}

void AnalyticsEventReporter::SendEvent(std::string_view name, Json parameters, CommonData commonData)
{
    if (commonData == CommonData::Append)
        AppendCommonData(parameters);
    // The log shows the values before their conversion, so a null appears as null here while the
    // service gets "UNKNOWN_VALUE".
    LogEvent(name, parameters);
    IAnalyticsService::Parameters transformed;
    for (const auto& [key, value] : parameters.items())
        transformed.emplace_back(key, TransformParameter(key, value));
    _service->LogEvent(name, transformed);
}

void AnalyticsEventReporter::Tick()
{
    // SendSessionEvent moves the time stamp, so after an event the next one is due only when more
    // than 30 seconds have passed again. Nothing is sent here while the game is out of focus.
    if (_enableSessionEventCounter && _clock.SinceBoot() - _lastSessionSignalSentTime > SessionEventInterval)
        SendSessionEvent();
}

// Leaving sends what has gathered since the last session event. A player who leaves 12 seconds
// after it causes an event with a time of 12 and a scene that begins with "FocusOut_".
void AnalyticsEventReporter::OnApplicationFocusChanged(const ApplicationFocusChangedSignal& signal)
{
    _enableSessionEventCounter = signal.IsFocused;
    // The time in which the player is elsewhere doesn't count.
    if (signal.IsFocused)
        _lastSessionSignalSentTime = _clock.SinceBoot();
    else
        SendSessionEvent("FocusOut_");
}

void AnalyticsEventReporter::SendSessionEvent(std::string_view prefix)
{
    const std::chrono::milliseconds now = _clock.SinceBoot();
    // The exchange returns the old stamp and sets the new one in one step, so each span begins
    // where the last one ended. The division below gives whole seconds: 30450 ms are reported as
    // 30.
    const std::chrono::milliseconds elapsed = now - std::exchange(_lastSessionSignalSentTime, now);
    SendEvent("Session", {
                             {"time_spent", elapsed / 1s},
                             {"scene", fmt::format("{}{}", prefix, NameOf(_sceneManager.LoadingState()))}
    });
}

void AnalyticsEventReporter::SendInstallEventIfNecessary()
{
    if (_userPrefs.GetInt(FirstInstallEventKey) != 0)
        return;
    // Set before the event is sent, so if a later step fails the event is lost rather than sent
    // again at the next start.
    _userPrefs.SetInt(FirstInstallEventKey, 1);
    const Hardware hardware = Hardware::Detect();
    // The version text is cut after 90 characters, and a shorter one goes out whole. The yes or no
    // values reach the service as 1 or 0, see TransformParameter.
    SendEvent("Install",
              {
                  {"store", "and"},
                  {"ram", _device.MemoryMegabytes()},
                  {"vram", _device.GraphicsMemoryMegabytes()},
                  {"processor_count", hardware.ProcessorCount},
                  {"processor_frequency", hardware.ProcessorMegahertz},
                  {"shader_level", hardware.ShaderVersion},
                  {"render_target_count", hardware.RenderTargetCount},
                  {"supports_instancing", hardware.DrawsInstances},
                  {"graphics_device_version", hardware.GraphicsVersion.substr(0, LongestGraphicsVersion)},
                  {"is_supports_astc_4x4_texture_format", hardware.ReadsAstcTextures}
    });
}

} // namespace game
