#include "board/items/LastPlayedLevelData.h"
#include "economy/CommonModel.h"
#include "economy/FeatureManager.h"
#include "economy/PlayerInventoryModel.h"
#include "specials/BoardItemInfo.h"
#include "testing/LevelSceneTest.h"

namespace game {
namespace {

constexpr const char *buy = "sheet/content/buy", *decline = "sheet/exit";

struct EndGameOfferTest : LevelSceneTest {
    int Coins() { return Get<PlayerInventoryModel>().Coin.Get(); }
};

TEST_F(EndGameOfferTest, SellsMoreEachTime)
{
    Play(12);
    Get<PlayerInventoryModel>().Coin.Set(3000);
    SpendAllMoves();
    Click("end_game_offer", buy);
    EXPECT_EQ(Coins(), 2100);
    RunUntil([&] { return Status().MoveCount() == 5; });
    EXPECT_EQ(Status().State(), LevelState::Playing);

    SpendAllMoves();
    Click("end_game_offer", buy);
    EXPECT_EQ(Coins(), 200);
    RunUntil([&] { return Status().MoveCount() == 5; });
    RunUntil([&] { return !InLevel<BoardItemInfo>().FindStrongestSpecialItems().empty(); });

    EXPECT_EQ(Get<LastPlayedLevelData>().UsedEgoCount, 2);
}

} // namespace
} // namespace game
