#include "app/views/LoadingView.h"

#include "engine/Frame.h"
#include "engine/Time.h"
#include "engine/scene/Object.h"
#include "engine/ui/CanvasGroup.h"

namespace game {

namespace {

constexpr Seconds FadeTime = 0.15s;

} // namespace

Task<> LoadingView::Show(Fading fading)
{
    // Killing a fade-out ends Hide() at once. The view then fades in again from its present alpha.
    Tween::Kill(&_canvasGroup);
    if (!object().IsActive()) {
        co_await OnShow();
        object().SetActive(true);
        _shownAt = Time::Now();
    }
    if (fading == Fading::On && _canvasGroup.Alpha() < 1)
        co_await _canvasGroup.FadeTo(1, FadeTime);
    _canvasGroup.SetAlpha(1);
}

Task<> LoadingView::BeSeen()
{
    const Seconds left = _shownAt + _shortestStay - Time::Now();
    if (left > 0s)
        co_await Delay(left);
}

Task<> LoadingView::Hide(Fading fading)
{
    if (!object().IsActive())
        co_return;
    if (fading == Fading::On) {
        // Building a scene and drawing it for the first time takes long frames, in which the fade would be
        // lost. Begin it after two shown frames.
        for (int pictures = 0; pictures < 2; pictures += Frame::IsShown())
            co_await NextFrame(Phase::EndOfFrame);
        co_await _canvasGroup.FadeTo(0, FadeTime);
    } else {
        _canvasGroup.SetAlpha(0);
    }
    object().SetActive(false);
    OnHidden();
}

} // namespace game
