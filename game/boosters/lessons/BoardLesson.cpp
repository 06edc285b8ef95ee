/*
 * Stages a single taught move and waits until the move counter shows that the player has made one.
 * Teach sets up the shade, the bubble and the hand, and takes them down again afterwards. Beside
 * it runs LiftItems, which shares the list of lifted items with LowerItems: emptying that list is
 * what ends it.
 */
#include "boosters/lessons/BoardLesson.h"

#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/level/GameplayBackgroundDarkener.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/sorting/VisualParent.h"
#include "engine/Frame.h"
#include "engine/graphics/Camera.h"
#include "engine/text/Localization.h"
#include "level_scene/ILevelScreen.h"
#include "mechanics/HintSystem.h"
#include "ui/popups/PopupManager.h"
#include "ui/widgets/PointingHand.h"
#include "ui/widgets/SpeechBubble.h"

namespace game {

namespace {

constexpr Seconds FadeTime = 0.2s;

} // namespace

Task<> BoardLesson::Teach(TaughtMove move)
{
    // The move may already be made while the board grows dark.
    const int usedMoves = _lastPlayedLevelData.UsedMoves;
    const bool isDark = !move.Bright.empty();
    _hintSystem.Stop(this);
    if (isDark) {
        _darkener.DarkenGameplay(Color::FromHex(0x000000, 0.5f), FadeTime, move.DarkBelow,
                                 SnappingType::Floor);
        co_await Delay(FadeTime);
    }

    const auto onScreen = [](Vec2 place) { return Vec3(Camera::Main()->ToScreen(Vec3(place, 0)), 0); };
    SpeechBubble& bubble = _popupManager.MakeTutorialBubble(_container);
    bubble.SetText(_localization.Find(move.Text));
    bubble.transform().SetPosition(onScreen(Vec2(_screen.GetChefPosition()) - Vec2(0, 2)));
    bubble.Show(FadeTime);
    PointingHand& hand = _popupManager.MakeTutorialHand(_container);
    hand.ShowMove(onScreen(_levelPlacementData.GetGridIndexPosition(move.Cell)), move.Direction);
    // Launched rather than awaited, since it runs until LowerItems is called at the end of this
    // method.
    Launch(LiftItems(std::move(move.Bright)));

    // Compares with the count taken at the start: if that was 4, the wait ends at 5, and at once
    // if the move was made during the fade.
    co_await Until([this, usedMoves] { return _lastPlayedLevelData.UsedMoves > usedMoves; });

    bubble.Hide(FadeTime);
    hand.object().Destroy();
    // The items come down only after the shade has faded, or they would turn dark for a moment.
    if (isDark) {
        _darkener.RemoveDarkening(FadeTime);
        co_await Delay(FadeTime);
        LowerItems();
    }
    _hintSystem.Start(this);
}

Task<> BoardLesson::LiftItems(std::vector<GridIndex> cells)
{
    for (const GridIndex& cell : cells)
        if (Item* const item = _levelData[cell].item)
            _lifted.emplace_back(*item);
    // The layer is set again in each LateUpdate, which overrides what the move did to it in that
    // frame. Handles are checked each time, because an item may vanish while it is lifted.
    for (; !_lifted.empty(); co_await NextFrame(Phase::LateUpdate))
        for (const ItemHandle& item : _lifted)
            if (item)
                item->visualParent().RaiseToLayer(SortingLayer::L1);
}

void BoardLesson::LowerItems()
{
    // The exchange empties the list before the loop, so LiftItems stops and can't raise these
    // items again.
    for (const ItemHandle& item : std::exchange(_lifted, {}))
        if (item)
            item->visualParent().ResetSorting();
}

} // namespace game
