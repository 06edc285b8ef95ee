/*
 * Runs the tour of a city's required tiles: its button, its progress and its rewards. Progress
 * isn't stored here but counted from the map data each time, so a tile must be recorded as
 * unlocked before OnCityTourTileUnlocked() is called. That method grants the rewards of the step
 * just reached and returns them, so that the caller can show them. The button exists only if the
 * tour was unfinished at Initialize().
 */
#include "meta/map/tour/CityTourManager.h"

#include "app/bundles/AssetBundleManager.h"
#include "economy/RewardManager.h"
#include "engine/container/SignalBus.h"
#include "liveops/LiveopsSignals.h"
#include "meta/liveops/MetaLiveopsButtonWidget.h"
#include "meta/liveops/MetaLiveopsButtons.h"
#include "meta/liveops/RewardTrackerWidget.h"
#include "meta/map/episodes/MapData.h"
#include "meta/map/tour/CityTourPopup.h"
#include "ui/popups/PopupManager.h"

#include <algorithm>
#include <fmt/format.h>

namespace game {

namespace {

constexpr const char* ReportName = "CityTour";

} // namespace

void CityTourManager::Initialize()
{
    // A city without required tiles counts as completed, too, since 0 equals 0, and gets no
    // button.
    if (IsCompleted())
        return;
    _button = _buttons.Add("city_tour_button");
    _button->SetIcon(_assetBundleManager.LoadAsset<Sprite>(_mapData.Id() + "_episode_city_tour_button"));
    _button->Clicked.Add(this, &CityTourManager::OnButtonClicked);
    std::vector<RewardTrackerWidgetData> steps;
    for (const CityTourReward& reward : Data().AllRewards)
        steps.push_back({.Step = reward.Step, .Rewards = reward.Rewards});
    // The tracker starts from the tiles that are already unlocked, not from zero.
    _button->Tracker()->Initialize(std::move(steps), GetUnlockedTourTilesCount());
}

const CityTourData& CityTourManager::Data() const
{
    return _mapData.Episode().cityTourData;
}

std::vector<std::string> CityTourManager::GetAllTourTileIdsSorted() const
{
    std::vector<std::string> ids = Data().RequiredTileIDs;
    // Sorts by tier and keeps the order of the data within one: tiers 2, 1, 2 for a, b, c give b,
    // a, c.
    std::ranges::stable_sort(ids, {}, [this](const std::string& tileId) {
        return _mapData.Shape().GetTierOfTileIndex(_mapData.FindTile(tileId)->tileIndex);
    });
    return ids;
}

bool CityTourManager::IsCityTourTile(const EpisodeTile& tile) const
{
    return std::ranges::count(Data().RequiredTileIDs, tile.Id) > 0;
}

bool CityTourManager::IsUnlocked(std::string_view tileId) const
{
    // The result of FindTile is used at once, so the id must belong to a tile of the current city.
    return _mapData.IsUnlocked(_mapData.FindTile(tileId)->tileIndex);
}

int CityTourManager::GetUnlockedTourTilesCount() const
{
    return static_cast<int>(std::ranges::count_if(
        Data().RequiredTileIDs, [this](const std::string& tileId) { return IsUnlocked(tileId); }));
}

bool CityTourManager::IsCompleted() const
{
    return GetUnlockedTourTilesCount() == std::ssize(Data().RequiredTileIDs);
}

std::string CityTourManager::GetProgressText() const
{
    return fmt::format("{}/{}", GetUnlockedTourTilesCount(), Data().RequiredTileIDs.size());
}

std::vector<Reward> CityTourManager::OnCityTourTileUnlocked()
{
    const std::vector<CityTourReward>& steps = Data().AllRewards;
    // The count must equal the step. With steps at 2 and 5, the third tile finds none and brings
    // nothing. Call this once for each new tile, as a second call at the same count would grant
    // the same rewards again.
    const auto reached = std::ranges::find(steps, GetUnlockedTourTilesCount(), &CityTourReward::Step);
    const std::vector<Reward> rewards = reached != steps.end() ? reached->Rewards : std::vector<Reward>();
    if (!rewards.empty()) {
        // Granted as unclaimed: they are stored now, and the visuals that the caller shows claim
        // them later.
        _rewardManager.GiveRewards(rewards, ReportName, Grant::Unclaimed);
        _bus.Fire(AnalyticsLiveopsClaimSignal{
            .Name = ReportName, .Rewards = rewards, .Progress = GetProgressText()});
    }
    // Stands apart from the rewards, so that the end of the tour is reported even if its last tile
    // brings none.
    if (IsCompleted())
        _bus.Fire(AnalyticsLiveopsFinishSignal{.Name = ReportName,
                                               .State = AnalyticsLiveopsFinishSignal::FinishState::Completed,
                                               .Progress = GetProgressText()});
    return rewards;
}

Vec3 CityTourManager::ProgressTarget() const
{
    // Needs the button, so ask for this only in a city whose tour was still open when it was
    // loaded.
    return _button->transform().Position();
}

Task<> CityTourManager::OnTicketReached()
{
    return _button->OnFirstRewardIconHit(1);
}

void CityTourManager::ShowPopup(std::string tileId)
{
    // An empty id means that the popup was opened from the button. The id is read here before it
    // is moved into the popup's data below.
    _bus.Fire(AnalyticsLiveOpsPopupOpen{.Trigger = tileId.empty() ? "widget" : "tile",
                                        .EventName = ReportName,
                                        .EventSituation = IsCompleted() ? 2 : 1});
    _bus.Fire(AnalyticsCityTourOpenSignal{});
    _popupManager.Show("city_tour", CityTourPopupData{.Source = std::move(tileId)});
}

void CityTourManager::HideButton()
{
    _buttons.Remove(_button.Get());
}

} // namespace game
