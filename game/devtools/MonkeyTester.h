#pragma once

#include "board/data/GridIndex.h"
#include "engine/Types.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"

#include <optional>

namespace game {

using namespace engine;

class GlobalPrefs;
class LevelInputSystem;
class LevelPlacementData;

// Swipes and taps anywhere on the board, once a frame, while it is enabled or the A key is held. An arrow key
// swipes somewhere in its direction, and the slash taps. The switches are kept on the device.
class MonkeyTester : public Tickable {
public:
    struct Act {
        GridIndex Cell;
        // Zero for a tap.
        Vec2 SwipeDirection{0, 0};
    };

    void Tick() override;
    // The act for this frame, if any.
    std::optional<Act> TryMonkeyTest() const;

    bool IsEnabled() const;
    void SetEnabled(bool isEnabled);
    // Whether random acts include swipes and taps. The arrow keys and the slash work in any case.
    bool CanSwipe() const;
    void SetCanSwipe(bool canSwipe);
    bool CanTap() const;
    void SetCanTap(bool canTap);

private:
    std::optional<Vec2> ChooseDirection() const;

    GlobalPrefs& _globalPrefs = inject;
    LevelInputSystem& _levelInputSystem = inject;
    LevelPlacementData& _levelPlacementData = inject;
};

} // namespace game
