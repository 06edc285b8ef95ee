#pragma once

#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

class SpeechBubble;

// The player's first jigsaw: a hand shows how pieces come from the basket to the board, and after his first
// one he learns what they bring. What a lesson is about stands out before a dark screen; a touch on that goes
// on.
class IconicTastesTutorial : public RectComponent {
public:
    void Begin();
    void End();

    void OnDragStarted();
    // Whether there is more to learn now.
    bool OnDropped();

private:
    void Awake() override;

    enum class Step {
        None,
        // A hand drags again and again.
        Drag,
        // The player does it.
        Drop,
        // In a moment comes the next one.
        Pause,
        Rewards
    };
    // The shade goes below the part.
    void Show(Step step, std::string_view term, const Transform& part);
    void Hide();
    void OnShadeClicked();
    Task<> PlayHand();
    Task<> PlayRewards();

    Localization& _localization = inject;

    Button& _shade = field("shade");
    CanvasGroup& _hand = field("hand");
    SpeechBubble& _text = field("text");
    RectTransform& _bag = field("bag");
    RectTransform& _board = field("board");
    RectTransform& _rewards = field("rewards");

    Step _step = Step::None;
};

} // namespace game
