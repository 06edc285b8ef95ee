#pragma once

#include "engine/Task.h"
#include "engine/Types.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// Covers the screen, and stops the touches, while scenes come and go.
class LoadingView : public RectComponent {
public:
    enum class Fading { On, Off };

    // When nothing else is seen any more. One that is there already stays.
    Task<> Show(Fading fading = Fading::On);
    // When it has been there so long that it isn't just a flash.
    Task<> BeSeen();
    // When it is gone.
    Task<> Hide(Fading fading = Fading::On);

protected:
    // Before it appears, before it goes, and when it has gone.
    virtual Task<> OnShow() { return {}; }
    virtual void OnHide() {}
    virtual void OnHidden() {}

private:
    CanvasGroup& _canvasGroup = field("canvasGroup");
    Seconds _shortestStay = field("shortestStay", 0s);

    Seconds _shownAt{0};
};

} // namespace game
