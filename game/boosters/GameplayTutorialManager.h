#pragma once

#include "board/data/GridIndex.h"
#include "engine/Types.h"
#include "engine/container/Inject.h"

#include <optional>
#include <vector>

namespace game {

using namespace engine;

class CommonModel;
class GameplayObstaclesList;
class PopupManager;
struct GameDemoModel;

// A move on the board, as the player touches it. A tap has no direction.
struct TutorialAvailableInput {
    GridIndex Cell;
    Vec2 Direction{0};
};

// Knows which lesson a level begins with, and which moves the player may make during it. There are no lessons
// while a level is only tried out or plays itself: see GameDemoModel.
class GameplayTutorialManager {
public:
    bool IsFirstLevelTutorial() const;
    bool IsEnhancedTutorial() const;
    // The obstacle that the player meets in this level for the first time.
    std::optional<int> NewObstacle() const;
    // In the first levels hints also show how to swipe.
    bool ShouldShowHandHint() const;

    // A tap on the level's new obstacle shows its popup once more.
    bool ShouldShowUnlockPopupOnTap(int itemId) const { return NewObstacle() == itemId; }
    // False for all other items.
    bool TryShowObstacleUnlockPopupOnTap(int itemId);

    bool IsPlayingTutorial() const { return _isPlaying; }
    bool IsInputAvailable(const GridIndex& cell, Vec2 direction) const;

    // While a Lesson exists, the player can only make the moves that it allows; at first there are none. Keep
    // it as a local variable of the lesson's task, so that it ends with the level, too.
    class Lesson {
    public:
        explicit Lesson(GameplayTutorialManager& manager) : _manager(manager) { _manager._isPlaying = true; }
        ~Lesson()
        {
            Allow({});
            _manager._isPlaying = false;
        }
        Lesson(const Lesson&) = delete;
        Lesson& operator=(const Lesson&) = delete;

        // Replaces the moves that were allowed before.
        void Allow(std::vector<TutorialAvailableInput> inputs) { _manager._allowed = std::move(inputs); }

    private:
        GameplayTutorialManager& _manager;
    };

private:
    bool GivesLessons() const;

    CommonModel& _commonModel = inject;
    GameDemoModel& _demoModel = inject;
    GameplayObstaclesList& _obstacles = inject;
    PopupManager& _popupManager = inject;

    bool _isPlaying = false;
    std::vector<TutorialAvailableInput> _allowed;
};

} // namespace game
