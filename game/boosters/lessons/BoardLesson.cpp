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

Task<> BoardLesson::Teach(TaughtMove move)
{
    constexpr Seconds fading = 0.2s;
    const int usedMoves = _lastPlayedLevelData.UsedMoves;
    _hintSystem.Stop(this);
    Launch(LiftItems(std::move(move.Bright)));
    _darkener.DarkenGameplay(Color{0, 0, 0, 0.5f}, fading, move.DarkBelow, SnappingType::Floor);
    co_await Delay(fading);

    const auto onScreen = [](Vec2 place) { return Vec3(Camera::Main()->ToScreen(Vec3(place, 0)), 0); };
    PointingHand& hand = _popupManager.MakeTutorialHand(_container);
    hand.ShowMove(onScreen(_levelPlacementData.GetGridIndexPosition(move.Cell)), move.Direction);
    SpeechBubble& bubble = _popupManager.MakeTutorialBubble(_container);
    bubble.SetText(_localization.Find(move.Text));
    // The chef says it.
    bubble.transform().SetPosition(onScreen(Vec2(_screen.GetChefPosition()) - Vec2(0, 2)));
    bubble.Show();

    co_await Until([this, usedMoves] { return _lastPlayedLevelData.UsedMoves > usedMoves; });

    bubble.Hide();
    hand.object().Destroy();
    _darkener.RemoveDarkening(fading);
    co_await Delay(fading);
    LowerItems();
    _hintSystem.Start(this);
}

Task<> BoardLesson::LiftItems(std::vector<GridIndex> cells)
{
    for (const GridIndex& cell : cells)
        if (Item* const item = _levelData[cell].item)
            _lifted.emplace_back(*item);
    for (; !_lifted.empty(); co_await NextFrame(Phase::LateUpdate))
        for (const ItemHandle& item : _lifted)
            if (item)
                item->visualParent().RaiseToLayer(SortingLayer::L1);
}

void BoardLesson::LowerItems()
{
    for (const ItemHandle& item : std::exchange(_lifted, {}))
        if (item)
            item->visualParent().ResetSorting();
}

} // namespace game
