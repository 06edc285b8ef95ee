#pragma once

#include "engine/tasks/Completion.h"
#include "engine/tasks/Task.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// Darkens all but the tile that a lesson explains. Touches go through it, except during TapToContinue().
class MetaTutorialVignettePanel : public RectComponent, public IPointerClick {
public:
    // In pixels of the screen.
    void ShowAround(const Vec3& place);
    void Hide();

    // Asks for a tap and ends with one anywhere on the screen.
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
