#pragma once

#include "engine/container/Hooks.h"
#include "engine/tasks/Task.h"
#include "online/analytics/AnalyticsBase.h"

#include <chrono>
#include <map>

namespace game {

class IAnalyticsService;
class LogService;
class SceneManager;
class UserPrefs;
struct AnalyticsAdminCommandSignal;
struct AnalyticsBetChangeSignal;
struct AnalyticsBoosterUseSignal;
struct AnalyticsCityTourOpenSignal;
struct AnalyticsCoinSpendSignal;
struct AnalyticsDiceAndCookBetChangedSignal;
struct AnalyticsDiceAndCookInfoSignal;
struct AnalyticsDiceAndCookOpenedSignal;
struct AnalyticsDiceAndCookRollSignal;
struct AnalyticsEgoSignal;
struct AnalyticsEnhancedUse;
struct AnalyticsEpisodeCompleteSignal;
struct AnalyticsFPSSignal;
struct AnalyticsGiftClaimSignal;
struct AnalyticsIconicTastesCompleteSignal;
struct AnalyticsLevelEndRewardSignal;
struct AnalyticsLevelEndSignal;
struct AnalyticsLevelStartSignal;
struct AnalyticsLevelsCompleteSignal;
struct AnalyticsLiveOpsPopupOpen;
struct AnalyticsLiveopsClaimSignal;
struct AnalyticsLiveopsEnterSignal;
struct AnalyticsLiveopsFinishSignal;
struct AnalyticsOpenFromNotificationSignal;
struct AnalyticsOutOfEnergySignal;
struct AnalyticsPurchaseFailSignal;
struct AnalyticsPurchaseSuccessSignal;
struct AnalyticsRefreshProgressSignal;
struct AnalyticsSettingsSignal;
struct AnalyticsShopSignal;
struct AnalyticsSupportSignal;
struct AnalyticsTileUnlockSignal;
struct ApplicationFocusChangedSignal;
struct ChefsJourneyRankUpSignal;

// Turns signals into events of the analytics service. The code that has something to report declares and
// fires an "Analytics...Signal". A new one needs three lines here: its name above, a Report() below and its
// place in Initialize().
class AnalyticsEventReporter : public AnalyticsBase, public Initializable, public Tickable {
public:
    void Initialize() override;
    void Tick() override;

private:
    enum class CommonData { Append, LeaveOut };
    // The parameters arrive in this order. They are texts and numbers; yes and no become 1 and 0.
    void SendEvent(std::string_view name, Json parameters, CommonData commonData = CommonData::Append);

    template <class... Signals> void Subscribe();
    void OnApplicationFocusChanged(const ApplicationFocusChangedSignal& signal);

    // Sent once for each progress on this device, so again after the server has replaced the progress.
    void SendInstallEventIfNecessary();
    // Reports the time since the last such event, and the scene that the player is in.
    void SendSessionEvent(std::string_view prefix = {});
    Task<> SetUserPseudoId();

    // In LevelEvents.cpp.
    void Report(const AnalyticsBetChangeSignal& signal);
    void Report(const AnalyticsBoosterUseSignal& signal);
    void Report(const AnalyticsEgoSignal& signal);
    void Report(const AnalyticsEnhancedUse& signal);
    void Report(const AnalyticsFPSSignal& signal);
    void Report(const AnalyticsLevelEndRewardSignal& signal);
    void Report(const AnalyticsLevelEndSignal& signal);
    void Report(const AnalyticsLevelStartSignal& signal);
    void Report(const AnalyticsLevelsCompleteSignal& signal);
    void Report(const AnalyticsOutOfEnergySignal& signal);

    // In PlayerEvents.cpp.
    void Report(const AnalyticsAdminCommandSignal& signal);
    void Report(const AnalyticsCityTourOpenSignal& signal);
    void Report(const AnalyticsCoinSpendSignal& signal);
    void Report(const AnalyticsEpisodeCompleteSignal& signal);
    void Report(const AnalyticsGiftClaimSignal& signal);
    void Report(const AnalyticsOpenFromNotificationSignal& signal);
    void Report(const AnalyticsPurchaseFailSignal& signal);
    void Report(const AnalyticsPurchaseSuccessSignal& signal);
    void Report(const AnalyticsRefreshProgressSignal& signal);
    void Report(const AnalyticsSettingsSignal& signal);
    void Report(const AnalyticsShopSignal& signal);
    void Report(const AnalyticsSupportSignal& signal);
    void Report(const AnalyticsTileUnlockSignal& signal);
    void Report(const ChefsJourneyRankUpSignal& signal);

    // In LiveopsEvents.cpp.
    void Report(const AnalyticsDiceAndCookBetChangedSignal& signal);
    void Report(const AnalyticsDiceAndCookInfoSignal& signal);
    void Report(const AnalyticsDiceAndCookOpenedSignal& signal);
    void Report(const AnalyticsDiceAndCookRollSignal& signal);
    void Report(const AnalyticsIconicTastesCompleteSignal& signal);
    void Report(const AnalyticsLiveOpsPopupOpen& signal);
    void Report(const AnalyticsLiveopsClaimSignal& signal);
    void Report(const AnalyticsLiveopsEnterSignal& signal);
    void Report(const AnalyticsLiveopsFinishSignal& signal);

    Clock& _clock = inject;
    Device& _device = inject;
    IAnalyticsService* _service = inject;
    LogService& _logService = inject;
    SceneManager& _sceneManager = inject;
    SignalBus& _bus = inject;
    UserPrefs& _userPrefs = inject;

    // False while the game is in the background, and always if there is no service.
    bool _enableSessionEventCounter = false;
    std::chrono::milliseconds _lastSessionSignalSentTime{0};
};

} // namespace game
