#pragma once

#include "economy/rewards/RewardDistributeSystem.h"
#include "engine/Component.h"
#include "engine/Task.h"
#include "engine/animation/AnimationEvents.h"
#include "meta/map/episodes/EpisodeData.h"

namespace game {

class AudioManager;
class LockTileVisual;
class MapCameraController;
class MapData;
class MapTileViewManager;
class RewardStage;
class TileEffects;
class TileVisual;

// A cell of the city: a plot for sale, then the building on it. Kinds of tiles that do more derive from it,
// in a template "ID_tile"; what they override calls it, too. The MapManager leads each through its life:
//     Init                              when the map is loaded
//     AnimationLocked, Lock             when a neighbour is built
//     OnUnlockRecorded, PreUnlock, Unlock, AnimateTileProgressOnUnlocked        when it is built itself
class Tile : public Component {
public:
    struct Parts {
        const TileData* Data;
        TileVisual* Building;
        // Null where it is built already.
        LockTileVisual* Plot = nullptr;
    };
    virtual Task<> Init(Parts parts);

    const TileData& Data() const { return *_parts.Data; }
    const TileIndex& Cell() const { return Data().tileIndex; }
    TileVisual& Visual() const { return *_parts.Building; }

    // For sale, but still coming into view: it can't be bought yet.
    bool AnimationLocked = false;
    Task<> Lock();

    // The player has paid. All that the tile gives is granted here, so that it is stored with the payment.
    virtual void OnUnlockRecorded() {}
    // Before anything moves.
    virtual void PreUnlock() {}
    // Ends when the building stands.
    virtual Task<> Unlock() { return AnimateUnlock(); }
    // The moment in which something is seen of the building.
    Task<> WaitUnlockTileEffect();
    // What was granted for it flies out of it then, to where it is counted.
    Task<> HandOver(std::vector<Reward> rewards, Seconds between);
    // The delay makes it come after these.
    virtual Task<> AnimateTileProgressOnUnlocked(Seconds /*delay*/) { return {}; }

    // The player has touched the building.
    virtual void OnClicked() { PlayPunchAnimation(Punched::Building); }
    enum class Punched { Building, Plot };
    void PlayPunchAnimation(Punched punched);

    // What hangs over the building, the key of a TileView. Nothing over most.
    virtual std::string TileViewAssetName() const { return {}; }
    virtual void ShowTileView() {}

    // In the space of the RewardStage.
    Vec3 PlaceOnScreen() const;
    // Whether a touch at this point of the world means it.
    bool IsHit(Vec2 point) const;

protected:
    // It is built before the player's eyes.
    Task<> AnimateUnlock();
    virtual void OnAnimationEvent(const AnimationEvent& event);
    virtual void PlayUnlockTileEffect();
    virtual std::string TileUnlockSFXName() const { return "sfx_tile_unlock_" + Data().Id; }
    // Another building stands there from now on.
    void ReplaceBuilding(TileVisual& building);
    // A term, which rises from the building.
    void ShowLocalizedSlidingText(std::string term);

    AudioManager& _audioManager = inject;
    MapCameraController& _mapCamera = inject;
    MapData& _mapData = inject;
    MapTileViewManager& _tileViews = inject;
    RewardDistributeSystem& _rewardDistributeSystem = inject;
    RewardStage& _rewardStage = inject;
    SignalBus& _bus = inject;
    TileEffects& _tileEffects = inject;

private:
    Parts _parts{};
    Completion _unlockEffectStarted;
};

} // namespace game
