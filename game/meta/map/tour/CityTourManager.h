#pragma once

#include "economy/Reward.h"
#include "engine/Handle.h"
#include "engine/Inject.h"
#include "engine/Task.h"
#include "engine/Types.h"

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
    // When the city is loaded. Beside the map a button leads to the tour until that is complete.
    void Initialize();

    bool IsCityTourTile(const EpisodeTile& tile) const;
    bool IsUnlocked(std::string_view tileId) const;
    int GetUnlockedTourTilesCount() const;
    bool IsCompleted() const;
    // Of the player's city.
    const CityTourData& Data() const;

    // A landmark has been bought. What the player gets for reaching that many is granted, unclaimed.
    std::vector<Reward> OnCityTourTileUnlocked();
    // In pixels of the screen: where its ticket flies.
    Vec3 ProgressTarget() const;
    // It has arrived. Ends when the player has seen how far the tour is.
    Task<> OnTicketReached();

    // "2/4"
    std::string GetProgressText() const;
    // It points at that landmark, if one is named.
    void ShowPopup(std::string tileId = {});
    // The tour is complete, and the player has seen all of it.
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
