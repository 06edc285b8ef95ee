#pragma once

#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"

#include <string>

namespace game {

using namespace engine;

class PointingHand;
class PreLevelBetRibbonWidget;
class SpeechBubble;

// Shows the player a new bet: all but its ribbon lies in the dark and can't be touched until he has chosen
// it.
class BetLesson : public RectComponent {
public:
    // Blocks touches at once, but shows the lesson only after `delay`, so that the player can watch the
    // ribbon unlock. Ends when the lesson begins to appear.
    Task<> Begin(PreLevelBetRibbonWidget& ribbon, std::string text, Seconds delay);
    // Fading after the ribbon was touched, AtOnce if the popup closes.
    enum class End { Fading, AtOnce };
    void Finish(End end);

private:
    Image& _shade = field("shade");
    PointingHand& _hand = field("hand");
    SpeechBubble& _bubble = field("bubble");
    float _darkness = field("darkness", 0.75f);
    // Above the ribbon.
    float _bubbleHeight = field("bubbleHeight", 320.0f);

    // Null while no lesson runs.
    PreLevelBetRibbonWidget* _ribbon = nullptr;
};

} // namespace game
