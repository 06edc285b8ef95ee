#pragma once

#include "engine/Types.h"
#include "engine/container/Inject.h"
#include "meta/map/episodes/TileIndex.h"
#include "ui/attention/Attention.h"

#include <functional>

namespace game {

using namespace engine;

class AssetBundleManager;
class AttentionManager;
class EpisodeContentManager;
class MapCameraController;
class MapData;
class MapInputSystem;
class MapManager;
class MapTileViewManager;
class MetaScreen;
class MetaTutorialManager;
class MetaTutorialVignettePanel;
class PlayerInventoryModel;
class PointingHand;
class PopupManager;
class SpeechBubble;

// A newcomer's first steps on the map: he builds a tile, sees what it brings, and wants the next one, which
// is still too dear. The popup that tells him so leads into the next level, and the lesson ends when he plays
// it. Until then he can touch nothing but what the hand points to.
class FirstTileUnlockTutorialAttention : public IAttention {
public:
    // True in the first city until a tile is built or the lesson was finished.
    bool IsDue() const;

    Task<> Run() override;
    AttentionProperties GetProperties() const override;
    void OnAttentionCancelled(Stage stage) override;

private:
    // Tiles of the first city, which are always in the same place.
    static constexpr TileIndex SelectedTileIndex{.X = 1, .Y = 0};
    static constexpr TileIndex SelectedTileIndex2{.X = 2, .Y = 1};

    void Begin();
    void End();
    // Points to the tile, and once more whenever the player resizes the window. When the task ends, the hand,
    // the bubble and the vignette are still there.
    Task<> PointUntil(std::function<bool()> isDone, TileIndex cell, std::string term);
    void StopPointing();
    // The camera flies to the tile. When the task ends, the hand points to it and it can be touched.
    Task<> PointTo(TileIndex cell, std::string term);
    // In a bubble over the tile at that place of the screen.
    Tween Say(std::string_view term, const Vec3& aboveTile);
    Task<> TellOfRewards();
    // The places of the tile and of its price, in pixels of the screen.
    Vec3 PlaceOf(const TileIndex& cell) const;
    Vec3 PriceOf(const TileIndex& cell) const;
    bool CanPay(const TileIndex& cell) const;

    AssetBundleManager& _assetBundleManager = inject;
    AttentionManager& _attentionManager = inject;
    Container& _container = inject;
    EpisodeContentManager& _episodeContent = inject;
    Localization& _localization = inject;
    MapCameraController& _mapCamera = inject;
    MapData& _mapData = inject;
    MapInputSystem& _mapInput = inject;
    MapManager& _mapManager = inject;
    MapTileViewManager& _tileViews = inject;
    MetaScreen& _metaScreen = inject;
    MetaTutorialManager& _metaTutorialManager = inject;
    PlayerInventoryModel& _inventory = inject;
    PopupManager& _popupManager = inject;

    // Made when the lesson begins. They go with the map.
    MetaTutorialVignettePanel* _vignette = nullptr;
    PointingHand* _hand = nullptr;
    SpeechBubble* _bubble = nullptr;
};

} // namespace game
