#pragma once

#include "board/data/GridIndex.h"
#include "engine/Inject.h"
#include "engine/Task.h"
#include "engine/Types.h"

#include <string_view>
#include <utility>
#include <vector>

namespace game {

using namespace engine;

class AssetBundleManager;
class HintSystem;
class Item;
class LastPlayedLevelData;
class LevelData;
class LevelPlacementData;
class PopupManager;

// What the player learns to do.
struct TaughtMove {
    // What it is good for, by the name of its text.
    std::string_view Text;
    GridIndex Cell;
    // Nothing for a tap.
    Vec2 Direction{0};
    // The cells whose pieces it is about.
    std::vector<GridIndex> Bright;
};

// Shows a move on the board: that grows dark but for the pieces which the move is about, a hand makes it, and
// a bubble says why. What else can be touched meanwhile is up to GameplayTutorialManager::Lesson.
class BoardLesson {
public:
    // Done when the player has made a move and nothing of the lesson is left.
    Task<> Teach(TaughtMove move);

private:
    // Above the shade, whatever the move does to them, until they are lowered.
    Task<> LiftItems(std::vector<GridIndex> cells);
    void LowerItems();

    AssetBundleManager& _assetBundleManager = inject;
    Container& _container = inject;
    HintSystem& _hintSystem = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    LevelData& _levelData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    Localization& _localization = inject;
    PopupManager& _popupManager = inject;

    // With what tells this use of them from the next.
    std::vector<std::pair<Item*, int>> _lifted;
};

} // namespace game
