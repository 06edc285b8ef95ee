#pragma once

#include "meta/map/tiles/Tile.h"

namespace game {

class AttentionManager;
class IconicTastesTileLiveopsController;
class LiveopsButtons;
class TilePopupAttention;
class TileUnlockRewards;
class UserPrefs;

// Brings the player pieces for the jigsaw. They fly into its button, and a jigsaw that is new to him opens.
class IconicTastesTile : public Tile {
public:
    void OnUnlockRecorded() override;
    void PreUnlock() override;
    Task<> AnimateTileProgressOnUnlocked(Seconds delay) override;
    void OnClicked() override;

private:
    Task<> FlyPieces();

    AttentionManager& _attentionManager = inject;
    IconicTastesTileLiveopsController& _liveops = inject;
    LiveopsButtons& _buttons = inject;
    TileUnlockRewards& _unlockRewards = inject;
    UserPrefs& _userPrefs = inject;

    // Null where nothing opens by itself.
    TilePopupAttention* _unlockAttention = nullptr;
};

} // namespace game
