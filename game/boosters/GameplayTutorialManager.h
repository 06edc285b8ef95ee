#pragma once

#include "board/data/GridIndex.h"
#include "engine/Inject.h"
#include "engine/Types.h"

#include <optional>

namespace game {

using namespace engine;

class CommonModel;
struct GameDemoModel;

// Which lesson belongs to which level, and what the player may do on the board while it lasts.
class GameplayTutorialManager {
public:
    // Who tries out levels, or lets them play themselves, gets none.
    bool IsFirstLevelTutorial() const;
    // In the first levels hints also show how to swipe.
    bool ShouldShowHandHint() const;

    bool IsPlayingTutorial() const { return _onlySwap.has_value(); }
    // A tap has no direction.
    bool IsInputAvailable(const GridIndex& cell, Vec2 direction) const;

    // While it lives, the player can do nothing but swap these two. A lesson holds it in its task, so that it
    // ends with its level, however that ends.
    class OnlySwap {
    public:
        OnlySwap(GameplayTutorialManager& manager, const GridIndex& first, const GridIndex& second)
            : _manager(manager)
        {
            _manager._onlySwap = {first, second};
        }
        ~OnlySwap() { _manager._onlySwap.reset(); }
        OnlySwap(const OnlySwap&) = delete;
        OnlySwap& operator=(const OnlySwap&) = delete;

    private:
        GameplayTutorialManager& _manager;
    };

private:
    CommonModel& _commonModel = inject;
    GameDemoModel& _demoModel = inject;

    std::optional<std::pair<GridIndex, GridIndex>> _onlySwap;
};

} // namespace game
