#include "app/views/InitialLoadingView.h"

#include "engine/scene/Object.h"
#include "engine/ui/Button.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENT(InitialLoadingView, LoadingView);

void InitialLoadingView::Awake()
{
    _fullWidth = _bar.Size().x;
    _tryAgainButton.Clicked.Add([this] { _wantsToTryAgain.Complete(); });
    SetProgress(0, 0s);
}

Task<> InitialLoadingView::OnShow()
{
    SetProgress(0, 0s);
    return {};
}

void InitialLoadingView::OnHide()
{
    SetProgress(1, 0.1s);
}

void InitialLoadingView::Advance()
{
    SetProgress(_progress + (1 - _progress) * 0.25f, 0.3s);
}

void InitialLoadingView::SetProgress(float progress, Seconds duration)
{
    _progress = progress;
    Tween::Kill(&_bar);
    // The bar's ends are round, so even an empty bar is as wide as it is high.
    const Vec2 size(std::max(_bar.Size().y, progress * _fullWidth), _bar.Size().y);
    if (duration > 0s)
        _bar.SizeDeltaTo(size, duration);
    else
        _bar.SetSize(size);
}

Task<> InitialLoadingView::AskToTryAgain()
{
    _track.SetActive(false);
    _trouble.SetActive(true);
    _wantsToTryAgain.Reset();
    co_await _wantsToTryAgain;
    _trouble.SetActive(false);
    _track.SetActive(true);
    SetProgress(0, 0s);
}

} // namespace game
