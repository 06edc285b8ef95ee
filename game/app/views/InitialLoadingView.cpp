/*
 * Shows the trouble object while a task waits for the button's click to complete it.
 */
#include "app/views/InitialLoadingView.h"

#include "engine/scene/Object.h"
#include "engine/ui/Button.h"

namespace game {

REGISTER_COMPONENT(InitialLoadingView, LoadingView);

void InitialLoadingView::Awake()
{
    _tryAgainButton.Clicked.Add([this] { _wantsToTryAgain.Complete(); });
}

Task<> InitialLoadingView::AskToTryAgain()
{
    _trouble.SetActive(true);
    // Forgets earlier clicks, which would otherwise end the wait at once.
    _wantsToTryAgain.Reset();
    co_await _wantsToTryAgain;
    _trouble.SetActive(false);
}

} // namespace game
