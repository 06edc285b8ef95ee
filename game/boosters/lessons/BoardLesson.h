#pragma once

#include "board/data/GridIndex.h"
#include "board/items/ItemHandle.h"
#include "board/sorting/SortingLayer.h"
#include "engine/Types.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"

#include <string_view>
#include <vector>

namespace game {

using namespace engine;

class GameplayBackgroundDarkener;
class HintSystem;
class ILevelScreen;
class LastPlayedLevelData;
class LevelData;
class LevelPlacementData;
class PopupManager;

// A move that a lesson teaches.
struct TaughtMove {
    // The key of the text that explains the move.
    std::string_view Text;
    GridIndex Cell;
    // Zero for a tap.
    Vec2 Direction{0};
    // The cells whose items stay bright while the board is dark. Without them it doesn't grow dark.
    std::vector<GridIndex> Bright{};
    // Everything below this layer gets dark.
    SortingLayer DarkBelow = SortingLayer::GroundParticles;
};

// Shows the player a move: the board grows dark except for some items, a hand makes the move, and the chef
// explains it. GameplayTutorialManager::Lesson decides which moves he can make meanwhile.
class BoardLesson {
public:
    // Done when the player has made a move and nothing of the lesson is left.
    Task<> Teach(TaughtMove move);

private:
    // Draws the items over the shade until LowerItems is called, even if the move changes their layer.
    Task<> LiftItems(std::vector<GridIndex> cells);
    void LowerItems();

    Container& _container = inject;
    GameplayBackgroundDarkener& _darkener = inject;
    HintSystem& _hintSystem = inject;
    ILevelScreen& _screen = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    LevelData& _levelData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    Localization& _localization = inject;
    PopupManager& _popupManager = inject;

    std::vector<ItemHandle> _lifted;
};

} // namespace game
