/*
 * Grants a chest's rewards when its unlock is recorded and presents them later with an animation
 * and a popup. OnUnlockRecorded fills _rewards and PreUnlock sets _attention, so both must run
 * before AnimateTileProgressOnUnlocked, which reads them.
 */
#include "meta/map/tiles/ChestTile.h"

#include "economy/RewardManager.h"
#include "engine/Frame.h"
#include "meta/map/ClocheRewardPopup.h"
#include "meta/map/MapCameraController.h"
#include "meta/map/episodes/MapData.h"
#include "meta/map/tiles/TilePopupAttention.h"
#include "meta/map/tiles/TileVisual.h"
#include "ui/attention/AttentionManager.h"

namespace game {

REGISTER_COMPONENT(ChestTile, Tile);
REGISTER_TILE_DATA("chest", ChestTileCustomData);

Task<> ChestTile::Init(Parts parts)
{
    co_await Tile::Init(parts);
    // A chest unlocked earlier starts in the pose in which claiming its rewards leaves it.
    if (_mapData.IsUnlocked(Cell()))
        Visual().SetPose("over");
}

void ChestTile::OnUnlockRecorded()
{
    // A tile without custom data counts as a chest with no rewards.
    _rewards = Data().GetCustomData<ChestTileCustomData>().value_or(ChestTileCustomData()).Rewards;
    _rewardManager.GiveRewards(_rewards, "ChestTile", Grant::Unclaimed);
}

void ChestTile::PreUnlock()
{
    _attention = &_attentionManager.RequestAttention<TilePopupAttention>();
    _attentionManager.AddAndStart(*_attention);
}

// Opens while the common rewards still fly.
Task<> ChestTile::AnimateTileProgressOnUnlocked(Seconds /*delay*/)
{
    co_await WaitUntilBuilt();
    co_await Delay(700ms);
    co_await Visual().PlayAnimation("opening");
    Visual().SetPose("open");
    _mapCamera.ShakeCamera();
    // The popup joins the attention's group, the one that PreUnlock has already started.
    const ClocheRewardPopupData data{.Rewards = _rewards,
                                     .Group = _attention->Group(),
                                     .OnRewardClaimed = [this] { Visual().SetPose("over"); }};
    co_await _rewardDistributeSystem.ShowPopup("reward", data, _rewards);
    // Completed only after the popup's task has ended, so the attention lasts as long as the
    // presentation.
    _attention->IsOver.Complete();
}

void ChestTile::OnClicked()
{
    Tile::OnClicked();
    ShowLocalizedSlidingText("already_claimed");
}

} // namespace game
