#include "meta/map/tiles/ChestTile.h"

#include "economy/RewardManager.h"
#include "economy/rewards/RewardVisual.h"
#include "engine/Frame.h"
#include "meta/map/episodes/MapData.h"
#include "meta/map/tiles/TileVisual.h"
#include "ui/audio/AudioManager.h"

namespace game {

REGISTER_COMPONENT(ChestTile, Tile);
REGISTER_TILE_DATA("chest", ChestTileCustomData);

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

Task<> ChestTile::AnimateTileProgressOnUnlocked(Seconds delay)
{
    auto shown = _rewardDistributeSystem.DistributeRewards(
        _rewards, {.Scale = 1.5f, .DistanceBetweenRows = 250, .DistanceBetweenRewards = 250});
    co_await Delay(delay + 700ms);
    _audioManager.PlayOnce("sfx_chest_open");
    co_await Visual().PlayAnimation("opening");
    Visual().SetPose("open");
    for (const auto& [reward, visual, place] : shown) {
        visual->transform().SetLocalPosition(PlaceOnScreen());
        visual->AnimateSpawn(PlaceOnScreen() + place);
        co_await Delay(80ms);
    }
    co_await Delay(1s);
    Visual().SetPose("over");
    co_await _rewardDistributeSystem.CollectRewards(std::move(shown));
}

void ChestTile::OnClicked()
{
    Tile::OnClicked();
    ShowLocalizedSlidingText("already_claimed");
}

} // namespace game
