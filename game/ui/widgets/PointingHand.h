#pragma once

#include "engine/tweens/Tween.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// A hand over screens, popups and the board that shows the player where to tap or swipe. Touches go through
// it.
//     PointingHand& hand = _popupManager.MakeTutorialHand(_container);
//     hand.TapAt(_playButton.Position());
class PointingHand : public RectComponent {
public:
    // Taps again and again, until the hand is hidden. `place` is in pixels of the screen. Near the right edge
    // of the screen the hand comes from the left.
    void TapAt(const Vec3& place) { ShowMove(place, Vec2(0)); }
    enum class Times { Once, Endless };
    // Swipes from `place` in this direction. Without a direction it taps.
    void ShowMove(const Vec3& place, Vec2 direction, Times times = Times::Endless);
    Tween Hide(Seconds fading = 0.1s);

private:
    Skeleton& _hand = field("hand");
    CanvasGroup& _group = field("group");
};

} // namespace game
