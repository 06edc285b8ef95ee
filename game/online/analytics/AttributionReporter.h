#pragma once

#include "engine/Forward.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"

#include <cstddef>
#include <string_view>

namespace game {

class DateProvider;
class GlobalPrefs;
class IAttributionService;
class ServerPlayerModel;
struct AnalyticsCoinSpendSignal;
struct AnalyticsEpisodeCompleteSignal;
struct AnalyticsLevelEndRewardSignal;
struct AnalyticsPurchaseSuccessSignal;
struct ApplicationFocusChangedSignal;
struct BuildData;

// Tells the attribution service the milestones of a player. Most of them come once on each device, whatever
// becomes of the player's progress.
class AttributionReporter : public Initializable, public Tickable {
public:
    void Initialize() override;
    void Tick() override;

private:
    void OnCoinSpent(const AnalyticsCoinSpendSignal& signal);
    void OnLevelWon(const AnalyticsLevelEndRewardSignal& signal);
    void OnEpisodeCompleted(const AnalyticsEpisodeCompleteSignal& signal);
    void OnSuccessfulPurchase(const AnalyticsPurchaseSuccessSignal& signal);
    void OnFocusChanged(const ApplicationFocusChangedSignal& signal);

    void CheckForRetentionEvents();
    void InitForPlayTimeEvents();
    void SavePlayTime();
    void SendEvent(std::string_view name);
    void SendEventOnce(std::string_view name);

    BuildData& _buildData = inject;
    DateProvider& _dateProvider = inject;
    GlobalPrefs& _globalPrefs = inject;
    IAttributionService* _service = inject;
    ServerPlayerModel& _serverPlayer = inject;
    SignalBus& _bus = inject;

    // False while the game is in the background, and after the last play-time milestone.
    bool _countTimeSpent = false;
    std::size_t _nextPlayTime = 0;
    // In seconds.
    double _totalTimeSpent = 0;
    double _savedTimeSpent = 0;
};

} // namespace game
