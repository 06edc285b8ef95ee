#pragma once

#include "engine/container/Hooks.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"

#include <optional>
#include <string_view>

namespace game {

using namespace engine;

// Tells the player something: why a button is locked, what to do next. Its tip is where its object is; the
// bubble is as large as its text and slides aside where it would leave the screen.
class SpeechBubble : public RectComponent, public Tickable, public IPointerDown {
public:
    void SetText(std::string_view text);

    // Pops up for a while. Any touch ends it.
    void ShowFor(Seconds time = 2s);

    // Stays until it is hidden.
    Tween Show(Seconds fading = 0.2s);
    Tween Hide(Seconds fading = 0.2s);

    void Tick() override;
    // Keeps touches on the bubble from its parent objects, such as a button.
    void OnPointerDown(PointerEvent&) override {}

private:
    void OnDisable() override;
    void Begin();
    void StayOnScreen();

    RectTransform& _bubble = field("bubble");
    // Covers the bubble up to its margins.
    Label& _label = field("label");
    CanvasGroup& _group = field("group");
    // Wraps longer text.
    float _mostWidth = field("mostWidth", 640.0f);

    // Frame in which ShowFor was called. Touches of later frames hide the bubble.
    std::optional<int> _popUpFrame;
};

} // namespace game
