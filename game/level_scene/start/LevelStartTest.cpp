/*
 * Plays the start of levels in the running game: the items that the player brings along, the popup
 * of a new obstacle, and the lessons. A test starts a level, closes what opens by itself and lets
 * frames pass until the awaited state is reached. Gifts and lessons stretch over many frames, so
 * RunUntilFree usually has to come before a look at the result.
 */
#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/items/Item.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/LevelInputSystem.h"
#include "board/transactions/TransactionManager.h"
#include "boosters/BoosterScreen.h"
#include "boosters/BoosterSignals.h"
#include "boosters/GameplayTutorialManager.h"
#include "economy/CommonModel.h"
#include "economy/Freebies.h"
#include "economy/LevelStartData.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/container/SignalBus.h"
#include "engine/graphics/Screen.h"
#include "level_scene/offer/EndGameOfferBoughtTransaction.h"
#include "level_scene/popups/NewItemUnlockedPopup.h"
#include "specials/BoardItemInfo.h"
#include "specials/enhanced/EnhancedManager.h"
#include "testing/Finger.h"
#include "testing/LevelSceneTest.h"
#include "ui/popups/PopupManager.h"

#include <algorithm>

namespace game {
namespace {

struct LevelStartTest : LevelSceneTest {
    std::vector<int> SpecialItems()
    {
        std::vector<int> items;
        const auto& levelData = InLevel<LevelData>();
        for (const GridIndex& cell : levelData.Cells())
            if (const int id = levelData[cell].Id; ItemId::IsSpecialItem(id))
                items.push_back(id);
        // Sorted, because it doesn't matter in which cells the items land. An expected list has to
        // be in ascending order of ids too.
        std::ranges::sort(items);
        return items;
    }
    const GameplayTutorialManager& Lessons() { return Get<GameplayTutorialManager>(); }
    void RunUntilFree()
    {
        // Both have to be over: gifts lock the input without any lesson, and a lesson leaves the
        // inputs open that it asks for.
        RunUntil([&] { return !Lessons().IsPlayingTutorial() && !InLevel<LevelInputSystem>().IsLocked(); });
    }
};

TEST_F(LevelStartTest, BringsWhatThePlayerHasEarnedAndChosen)
{
    game.BeginAtLevel(12);
    WaitOnMap();
    // The streak of 4 and the two chosen boosters together make the six items expected below.
    Get<CommonModel>().SetCurrentWinStreak(4);
    auto& inventory = Get<PlayerInventoryModel>();
    inventory.PreLevelBooster(ItemId::Rocket).SetAmount(3);
    inventory.PreLevelBooster(ItemId::TNT).SetAmount(3);
    Get<Freebies>().SetBoosterFree(ItemId::TNT, true);
    Get<LevelStartData>().SelectedPreLevelBoosters = {ItemId::Rocket, ItemId::TNT};
    StartLevel();
    // While the grill opens, boosters have to wait.
    game.RunFrames(60);
    game.Scene().Signals().Fire(BoosterSelectedSignal{.BoosterId = ItemId::Hammer});
    EXPECT_FALSE(Get<BoosterScreen>().IsShown());

    const std::vector<int> all{ItemId::Helibomb, ItemId::Rocket, ItemId::Rocket,
                               ItemId::TNT,      ItemId::TNT,    ItemId::Discoball};
    RunUntil([&] { return SpecialItems() == all; });
    RunUntilFree();
    // The rocket is paid from the inventory, 3 - 1 = 2. The free TNT leaves the amount at 3 and
    // uses up the freebie instead.
    EXPECT_EQ(inventory.PreLevelBooster(ItemId::Rocket).GetAmount(), 2);
    EXPECT_EQ(inventory.PreLevelBooster(ItemId::TNT).GetAmount(), 3);
    EXPECT_FALSE(Get<Freebies>().IsBoosterFree(ItemId::TNT));
    EXPECT_EQ(Get<LastPlayedLevelData>().PreLevelBoosters, (std::vector{ItemId::Rocket, ItemId::TNT}));
}

TEST_F(LevelStartTest, LetsThePlayerMakeRoomForWhatHeGets)
{
    Play(52);
    std::vector<GridIndex> cells = InLevel<BoardItemInfo>().FindMatchItems();
    // Spares one coloured piece, which is one too few for the two items awaited at the end.
    cells.pop_back();
    const auto fill = [&](const GridIndex& cell, int itemId) {
        InLevel<Level>().ReplaceItem(InLevel<LevelData>()[cell], itemId, SpawnSource::Combo);
    };
    for (const GridIndex& cell : cells)
        fill(cell, ItemId::Gnome);

    auto& tm = InLevel<TransactionManager>();
    Launch(tm.StartTransaction(
        tm.CreateTransaction<EndGameOfferBoughtTransaction>().SetData(EndGameOffer::ForStep(5))));
    game.RunFrames(60);
    // While room is lacking the input has to be free, or the player could never make any.
    EXPECT_FALSE(InLevel<LevelInputSystem>().IsLocked());
    // The board still rests, so that the end of the level would be noticed.
    EXPECT_FALSE(tm.HasActiveTransactions());
    // Turns one cell back into a coloured piece, so that there are two.
    fill(cells.front(), ItemId::Red);
    RunUntil([&] { return std::ranges::count(SpecialItems(), ItemId::Discoball) == 2; });
}

TEST_F(LevelStartTest, PresentsWhatIsNew)
{
    // Level 46 introduces the ice box, which covers four cells.
    Play(46);
    TouchBeside("new_item_unlocked");
    RunUntilFree();
    // Tapping the new obstacle anywhere reopens its popup; other taps are refused.
    const auto& levelData = InLevel<LevelData>();
    std::vector<GridIndex> cells;
    for (const GridIndex& cell : levelData.Cells())
        if (levelData[cell].IsItem() && levelData[cell].item->Id() == ItemId::IceBox)
            cells.push_back(cell);
    // The loop below reads four cells, so the test has to stop here if there are fewer.
    ASSERT_GE(cells.size(), 4);
    for (int i = 0; i < 4; ++i) {
        InLevel<LevelInputSystem>().Tap(cells[i]);
        TouchBeside("new_item_unlocked");
        game.RunFrames(2);
        EXPECT_EQ(OpenPopup("new_item_unlocked"), nullptr);
    }

    // After a win the popup leads on to the next level, but only once even if it is touched twice.
    int goneOn = 0;
    // IsRevealed stays false, so the popup takes touches from the start.
    Get<PopupManager>().Show("new_item_unlocked", NewItemUnlockedPopupData{.ItemId = ItemId::IceBox,
                                                                           .OnDismissed = [&] { ++goneOn; }});
    RunUntil([&] { return OpenPopup("new_item_unlocked") != nullptr; });
    game.RunFrames(5);
    Popup& popup = *OpenPopup("new_item_unlocked");
    Launch(popup.RequestDismissOnBlockerTouch());
    // Finds _canContinue already cleared by the first touch, and so returns without calling
    // OnDismissed.
    Launch(popup.RequestDismissOnBlockerTouch());
    EXPECT_EQ(goneOn, 1);
}

TEST_F(LevelStartTest, ExplainsNothingToWhoHasWonMeanwhile)
{
    Play(16);
    TouchBeside("new_item_unlocked");
    RunUntilFree();
    // Opened in the middle of the level and not touched afterwards, so it is the win that has to
    // close it.
    Get<PopupManager>().Show("new_item_unlocked", NewItemUnlockedPopupData{.ItemId = ItemId::Bush});
    RunUntil([&] { return OpenPopup("new_item_unlocked") != nullptr; });
    game.CollectAllGoals();
    game.RunFrames(2);
    EXPECT_EQ(OpenPopup("new_item_unlocked"), nullptr);
}

TEST_F(LevelStartTest, TeachesTheEnhancedMode)
{
    Play(8);
    Click("enhanced_unlocked", "content/continue");
    Click("enhanced_tutorial", "content/end/play");
    RunUntil([&] { return InLevel<EnhancedManager>().Phase() == EnhancedPhase::Zapped; });
    game.RunFrames(30);
    constexpr GridIndex tnt{4, 4};
    // The lesson wants a tap on the TNT, so this swipe must have no effect. That just 1 move is
    // spent in the end shows that only the tap was carried out.
    InLevel<LevelInputSystem>().Swipe(tnt, {1, 0});
    game.RunFrames(60);
    EXPECT_TRUE(Lessons().IsPlayingTutorial());
    InLevel<LevelInputSystem>().Tap(tnt);
    RunUntilFree();
    EXPECT_EQ(Status().SpentMoveCount(), 1);

    // Later it can be read again, until a touch anywhere.
    Get<PopupManager>().Show("enhanced_tutorial");
    RunUntil([&] { return OpenPopup("enhanced_tutorial") != nullptr; });
    game.RunFrames(120);
    Finger(game).Tap(Screen::Size() / 2.0f);
    game.RunFrames(60);
    EXPECT_EQ(OpenPopup("enhanced_tutorial"), nullptr);
}

TEST_F(LevelStartTest, TeachesJamInTwoMoves)
{
    Play(56);
    TouchBeside("new_item_unlocked");
    // Waits until the lesson has come to this swipe, since an earlier one could be refused.
    RunUntil([&] { return Lessons().IsInputAvailable({5, 3}, {0, -1}) && Lessons().IsPlayingTutorial(); });
    InLevel<LevelInputSystem>().Swipe({5, 3}, {0, -1});
    // A direction of zero stands for a tap. The lesson has to be still on, as this is its second
    // step.
    RunUntil([&] { return Lessons().IsInputAvailable({5, 4}, Vec2(0)); });
    EXPECT_TRUE(Lessons().IsPlayingTutorial());
    InLevel<LevelInputSystem>().Tap({5, 4});
    RunUntilFree();
    // The two moves of the lesson must not end the level, so that the player can go on.
    EXPECT_EQ(Status().State(), LevelState::Playing);
}

} // namespace
} // namespace game
