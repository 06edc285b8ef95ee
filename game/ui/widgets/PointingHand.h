#pragma once

#include "engine/tweens/Tween.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// A hand over screens, popups and the board that taps and swipes where the player is to. It isn't in the way
// of his finger.
//     PointingHand& hand = _popupManager.MakeTutorialHand(_container);
//     hand.TapAt(_playButton.Position());
class PointingHand : public RectComponent {
public:
    // Again and again, until it is hidden. The place is in pixels of the screen. Near its right edge the hand
    // comes from the left.
    void TapAt(const Vec3& place) { ShowMove(place, Vec2(0)); }
    // Swipes from `place` in this direction, again and again. Without a direction it taps.
    void ShowMove(const Vec3& place, Vec2 direction);
    Tween Hide(Seconds fading = 0.1s);

private:
    Skeleton& _hand = field("hand");
    CanvasGroup& _group = field("group");
};

} // namespace game
