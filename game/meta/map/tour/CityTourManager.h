#pragma once

#include "economy/Reward.h"
#include "engine/Types.h"
#include "engine/container/Inject.h"
#include "engine/scene/Handle.h"
#include "engine/tasks/Task.h"

namespace game {

class AssetBundleManager;
class MapData;
class MetaLiveopsButtonWidget;
class MetaLiveopsButtons;
class PopupManager;
class RewardManager;
struct CityTourData;
struct EpisodeTile;

// For reports.
struct AnalyticsCityTourOpenSignal {};

// The tour through the landmarks of the player's city: for every few of them that are built there is a
// present. Nothing of it is stored, for all follows from what is built.
class CityTourManager {
public:
    // Call this when the city is loaded. Adds the tour's button beside the map, unless the tour is complete.
    void Initialize();

    bool IsCityTourTile(const EpisodeTile& tile) const;
    bool IsUnlocked(std::string_view tileId) const;
    int GetUnlockedTourTilesCount() const;
    bool IsCompleted() const;
    const CityTourData& Data() const;
    // The landmarks nearest to the headquarters come first.
    std::vector<std::string> GetAllTourTileIdsSorted() const;

    // Call this after a landmark was bought. Grants the reward for the number of landmarks reached,
    // unclaimed, and returns it.
    std::vector<Reward> OnCityTourTileUnlocked();
    // Where the tickets fly, in pixels of the screen.
    Vec3 ProgressTarget() const;
    // Call this when the ticket arrives. Ends when the button's bar has shown the progress.
    Task<> OnTicketReached();

    // "2/4"
    std::string GetProgressText() const;
    // Opens the tour's popup, which highlights the landmark `tileId` if it is given.
    void ShowPopup(std::string tileId = {});
    // Call this when the player has seen that the tour is complete.
    void HideButton();

private:
    void OnButtonClicked() { ShowPopup(); }

    AssetBundleManager& _assetBundleManager = inject;
    MapData& _mapData = inject;
    MetaLiveopsButtons& _buttons = inject;
    PopupManager& _popupManager = inject;
    RewardManager& _rewardManager = inject;
    SignalBus& _bus = inject;

    Handle<MetaLiveopsButtonWidget> _button;
};

} // namespace game
