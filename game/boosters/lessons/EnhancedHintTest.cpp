/*
 * Checks in a running level that the hint appears on a charge while moves remain, and not once
 * they are spent. Charge brings about all that the hint needs, so each call starts from the same
 * conditions.
 */
#include "app/persistence/Prefs.h"
#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "engine/scene/Object.h"
#include "specials/BoardItemInfo.h"
#include "specials/enhanced/EnhancedManager.h"
#include "testing/LevelSceneTest.h"
#include "ui/popups/PopupManager.h"
#include "ui/widgets/PointingHand.h"

namespace game {
namespace {

struct EnhancedHintTest : LevelSceneTest {
    // Charges the special items as if the player had wasted two charges before.
    void Charge()
    {
        // Written on each call, because showing the hint sets the count back to 0.
        Get<UserPrefs>().SetInt("EnhancedWasteCount", 2);
        const GridIndex cell = InLevel<BoardItemInfo>().FindMatchItems().front();
        // Gives the hand a special item to point at.
        InLevel<Level>().ReplaceItem(InLevel<LevelData>()[cell], ItemId::TNT, SpawnSource::Combo);
        auto& enhanced = InLevel<EnhancedManager>();
        enhanced.Fill(enhanced.RequiredPoints());
        RunUntil([&] { return enhanced.Phase() == EnhancedPhase::Zapped; });
        // Leaves the hint time to appear after the phase has changed.
        game.RunFrames(30);
    }
    bool IsPointing() { return Get<PopupManager>().object().FindBelow<PointingHand>() != nullptr; }
};

TEST_F(EnhancedHintTest, PointsOnlyWhileThePlayerHasAMove)
{
    Play(12);
    game.RunFrames(60);
    Charge();
    EXPECT_TRUE(IsPointing());
    game.SpendAllMoves();
    game.RunFrames(2);
    EXPECT_FALSE(IsPointing());

    // The hint is due again, so the missing moves are what keeps the hand away.
    Charge();
    EXPECT_FALSE(IsPointing());
}

} // namespace
} // namespace game
