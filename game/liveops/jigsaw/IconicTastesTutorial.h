#pragma once

#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

class SpeechBubble;

// Explains the player's first jigsaw: a hand shows how to drag a piece from the bag to the board, and after
// the first piece a text tells what pieces bring. All but the explained part is dark. A touch on the dark
// leads to the next lesson or ends the last one.
class IconicTastesTutorial : public RectComponent {
public:
    // The hand drags to `cell`, a place on the board in world space.
    void Begin(const Vec3& cell);
    void End();

    void OnDragStarted();
    // Call this when a piece was dropped. Returns whether the next lesson begins now.
    bool OnDropped();

private:
    void Awake() override;

    enum class Step {
        None,
        // A hand drags again and again.
        Drag,
        // The player drags a piece himself.
        Drop,
        // The next lesson begins in a moment.
        Pause,
        Rewards
    };
    // The shade goes below the part. What lies above that stays bright, too.
    void Show(Step step, std::string_view term, const Transform& part);
    void Hide();
    void OnShadeClicked();
    Task<> PlayHand(Vec3 cell);
    Task<> PlayRewards();

    Localization& _localization = inject;

    Button& _shade = field("shade");
    CanvasGroup& _hand = field("hand");
    SpeechBubble& _text = field("text");
    RectTransform& _bag = field("bag");
    RectTransform& _board = field("board");
    // The rewards lie over the board.
    RectTransform& _rewards = field("rewards");

    Step _step = Step::None;
};

} // namespace game
