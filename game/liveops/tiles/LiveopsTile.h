#pragma once

#include "meta/map/tiles/Tile.h"

namespace game {

class AssetBundleManager;
class AttentionManager;
class BaseLiveopsController;
class DateProvider;
class EpisodeContentManager;
class LiveopsManager;
class PopupManager;
class TilePopupAttention;
struct LiveopsActivatedSignal;
struct LiveopsCompletePopupDismissedSignal;
struct LiveopsDeactivatedSignal;

// A tile that starts the live event of its id. While the event runs, a countdown hangs over the tile.
// Afterwards _remains replaces the building.
class LiveopsTile : public Tile {
public:
    Task<> Init(Parts parts) override;
    void OnUnlockRecorded() override;
    void PreUnlock() override;
    Task<> Unlock() override;
    Task<> AnimateTileProgressOnUnlocked(Seconds delay) override;
    void OnClicked() override;
    std::string TileViewAssetName() const override;
    void ShowTileView() override { Launch(ShowTime()); }

    // The event is over. Ends when _remains stands in place of the building.
    Task<> LeaveRemains();

protected:
    // Null where this version of the game doesn't have the event: the tile is a building like any other.
    BaseLiveopsController* Liveops() const;

private:
    void OnLiveopsActivated(const LiveopsActivatedSignal& signal);
    void OnLiveopsDeactivated(const LiveopsDeactivatedSignal& signal);
    void OnLiveopsCompletePopupDismissed(const LiveopsCompletePopupDismissedSignal& signal);
    Task<> ShowTime();
    TileVisual& MakeRemains();
    void ShowSteps();

    AssetBundleManager& _assetBundleManager = inject;
    AttentionManager& _attentionManager = inject;
    Container& _container = inject;
    DateProvider& _dateProvider = inject;
    EpisodeContentManager& _episodeContent = inject;
    LiveopsManager& _liveopsManager = inject;
    PopupManager& _popupManager = inject;

    // Replaces the building after the event.
    KeyOf<TileVisual> _remains = field("remains", "");
    // Number of the building's poses "step_1", "step_2" ... for an event whose building grows with its steps;
    // 0 for others.
    int _stepPoses = field("stepPoses", 0);

    TilePopupAttention* _unlockAttention = nullptr;
    bool _hasStarted = false;
    bool _isOver = false;
};

} // namespace game
