#include "meta/map/tiles/ChestTile.h"

#include "economy/RewardManager.h"
#include "meta/screens/MetaScreen.h"

namespace game {

REGISTER_COMPONENT(ChestTile, Tile);
REGISTER_TILE_DATA("chest", ChestTileCustomData);

void ChestTile::OnUnlockRecorded()
{
    _rewards = Data().GetCustomData<ChestTileCustomData>().value_or(ChestTileCustomData()).Rewards;
    _rewardManager.GiveRewards(_rewards, "ChestTile", Grant::Unclaimed);
}

Task<> ChestTile::Unlock()
{
    co_await Tile::Unlock();
    _metaScreen.ClaimRewards(_rewards);
}

void ChestTile::OnClicked()
{
    Tile::OnClicked();
    ShowLocalizedSlidingText("already_claimed");
}

} // namespace game
