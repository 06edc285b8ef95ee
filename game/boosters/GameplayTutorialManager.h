#pragma once

#include "board/data/GridIndex.h"
#include "engine/Inject.h"
#include "engine/Types.h"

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

// Which lesson belongs to which level, and what the player may do on the board while it lasts. Who tries out
// levels, or lets them play themselves, gets none.
class GameplayTutorialManager {
public:
    bool IsFirstLevelTutorial() const;
    bool IsEnhancedTutorial() const;
    // The obstacle that the player meets in this level for the first time.
    std::optional<int> NewObstacle() const;
    // In the first levels hints also show how to swipe.
    bool ShouldShowHandHint() const;

    // Who touches the new obstacle reads once more what it is about.
    bool ShouldShowUnlockPopupOnTap(int itemId) const { return NewObstacle() == itemId; }
    // False for all other items.
    bool TryShowObstacleUnlockPopupOnTap(int itemId);

    bool IsPlayingTutorial() const { return _isPlaying; }
    bool IsInputAvailable(const GridIndex& cell, Vec2 direction) const;

    // While one lives, the player can do nothing but what it allows, which is nothing at first. A lesson
    // holds it in its task, so that it ends with its level, however that ends.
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

        // Instead of what it allowed before.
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
