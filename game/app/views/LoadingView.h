#pragma once

#include "engine/Types.h"
#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// Covers the screen, and stops the touches, while scenes come and go.
class LoadingView : public RectComponent {
public:
    enum class Fading { On, Off };

    // Covers the screen. The task ends when nothing else can be seen.
    Task<> Show(Fading fading = Fading::On);
    // Waits until the view has been shown for its shortest stay, so that it doesn't just flash up.
    Task<> BeSeen();
    // The task ends when the view has gone.
    Task<> Hide(Fading fading = Fading::On);

protected:
    // Called before the view appears and when it has gone.
    virtual Task<> OnShow() { return {}; }
    virtual void OnHidden() {}

private:
    CanvasGroup& _canvasGroup = field("canvasGroup");
    Seconds _shortestStay = field("shortestStay", 0s);

    Seconds _shownAt{0};
};

} // namespace game
