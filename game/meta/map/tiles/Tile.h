#pragma once

#include "economy/rewards/RewardDistributeSystem.h"
#include "engine/animation/AnimationEvents.h"
#include "engine/scene/Component.h"
#include "engine/tasks/Task.h"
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

// A cell of the city: a plot for sale, then the building on it. Other kinds of tiles derive from this class,
// in a template "ID_tile"; overrides of Init, Unlock and OnClicked call the base class, too.
// The map uses these members:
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

    // True while a tile for sale appears: it can't be bought yet.
    bool AnimationLocked = false;
    Task<> Lock();

    // The player has paid. All that the tile gives is granted here, so that it is stored with the payment.
    virtual void OnUnlockRecorded() {}
    // Called before the building's first animation. Queue attentions here that lock the touches.
    virtual void PreUnlock() {}
    // Ends when the building stands.
    virtual Task<> Unlock();
    // Ends when the building begins to show.
    Task<> WaitUnlockTileEffect();
    // Ends when the building stands, at once if it already does.
    Task<> WaitUntilBuilt();

    // For the farewell to the city: clears the tile, so that Unlock() builds it once more.
    virtual void PrepareTileToCelebrationAnimation(LockTileVisual& plot);

    // Lets rewards that were granted unclaimed fly out of the building to their counters, where they are
    // claimed.
    Task<> HandOver(std::vector<Reward> rewards, Seconds between);
    // Shows what only this kind of tile brings, such as a ticket. Begins after `delay`, when all common
    // rewards have set out.
    virtual Task<> AnimateTileProgressOnUnlocked(Seconds /*delay*/) { return {}; }

    virtual Task<> PlaySpecialAnimation();

    // The player has touched the building.
    virtual void OnClicked() { PlayPunchAnimation(Punched::Building); }
    enum class Punched { Building, Plot };
    void PlayPunchAnimation(Punched punched);

    // Key of the TileView over the building, such as a timer. Empty for most tiles.
    virtual std::string TileViewAssetName() const { return {}; }
    virtual void ShowTileView() {}

    // In the space of the RewardStage.
    Vec3 PlaceOnScreen() const;
    // Whether a touch at this point of the world hits the tile.
    bool IsHit(Vec2 point) const;

protected:
    virtual void OnAnimationEvent(const AnimationEvent& event);
    virtual void PlayUnlockTileEffect();
    virtual std::string TileUnlockSFXName() const { return "sfx_tile_unlock_" + Data().Id; }
    // Destroys the building that stood there.
    void ReplaceBuilding(TileVisual& building);
    // Lets the text of `term` rise from the building.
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
    Completion _built;
};

} // namespace game
