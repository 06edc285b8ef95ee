#pragma once

#include "engine/Component.h"
#include "engine/Tween.h"
#include "engine/Types.h"

namespace game {

using namespace engine;

// A hand over the board that shows how to swipe.
class TutorialHand : public Component {
public:
    void ShowSwipe(Vec2 from, Vec2 to, int times = Endless);
    void Hide();

private:
    SpriteRenderer& _picture = field("picture");
};

} // namespace game
