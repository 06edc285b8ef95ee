#pragma once

#include "engine/Completion.h"
#include "engine/Task.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// Leaves light on a tile of which a lesson speaks, and shade on all else. Touches go through it, but for one
// with which the player says that he has read enough.
class MetaTutorialVignettePanel : public RectComponent, public IPointerClick {
public:
    // In pixels of the screen.
    void ShowAround(const Vec3& place);
    void Hide();

    // Asks for a tap, wherever it is, and ends with it.
    Task<> TapToContinue();
    void OnPointerClick(PointerEvent&) override { _tapped.Complete(); }

private:
    void FadeTo(float alpha);

    CanvasGroup& _canvasGroup = field("canvasGroup");
    Graphic& _shade = field("shade");
    Label& _tapToContinueLabel = field("tapToContinue");

    Completion _tapped;
};

} // namespace game
