#include "meta/map/tiles/ChestTile.h"

#include "economy/RewardManager.h"
#include "engine/Frame.h"
#include "meta/map/ClocheRewardPopup.h"
#include "meta/map/episodes/MapData.h"
#include "meta/map/tiles/TileVisual.h"
#include "ui/attention/AttentionManager.h"
#include "ui/audio/AudioManager.h"
#include "ui/popups/PopupManager.h"

namespace game {

REGISTER_COMPONENT(ChestTile, Tile);
REGISTER_TILE_DATA("chest", ChestTileCustomData);

AttentionProperties ChestUnlockAttention::GetProperties() const
{
    return {.Name = "chest_unlock",
            .ShowType = AttentionShowType::UserInput,
            .Group = Group,
            .Layer = AttentionLayers::Home,
            .ShouldLockInputWhileActive = true,
            .ShouldLockInputWhileInQueue = true};
}

Task<> ChestTile::Init(Parts parts)
{
    co_await Tile::Init(parts);
    if (_mapData.IsUnlocked(Cell()))
        Visual().SetPose("over");
}

void ChestTile::OnUnlockRecorded()
{
    _rewards = Data().GetCustomData<ChestTileCustomData>().value_or(ChestTileCustomData()).Rewards;
    _rewardManager.GiveRewards(_rewards, "ChestTile", Grant::Unclaimed);
}

void ChestTile::PreUnlock()
{
    _unlockAttention = &_attentionManager.RequestAttention<ChestUnlockAttention>();
    // With the last tile the city's celebration has begun, and waits for this.
    _unlockAttention->Group =
        _mapData.IsAllTilesUnlocked() ? AttentionGroup::EpisodeFinished : AttentionGroup::Reward;
    _attentionManager.AddAndStart(*_unlockAttention);
}

Task<> ChestTile::AnimateTileProgressOnUnlocked(Seconds delay)
{
    co_await Delay(delay + 700ms);
    _audioManager.PlayOnce("sfx_chest_open");
    co_await Visual().PlayAnimation("opening");
    Visual().SetPose("open");
    co_await _popupManager.ShowAsyncAndStart(
        "reward", ClocheRewardPopupData{.Rewards = _rewards,
                                        .OnRewardsClaimed = [this] { _emptied.Complete(); },
                                        .Group = _unlockAttention->Group});
    _unlockAttention->RewardsShown.Complete();
    co_await _emptied;
    Visual().SetPose("over");
}

void ChestTile::OnClicked()
{
    Tile::OnClicked();
    ShowLocalizedSlidingText("already_claimed");
}

} // namespace game
