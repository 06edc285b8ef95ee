#include "app/views/InitialLoadingView.h"

#include "engine/Object.h"
#include "engine/ui/Button.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENT(InitialLoadingView, LoadingView);

void InitialLoadingView::Awake()
{
    _fullWidth = _bar.Size().x;
    _tryAgainButton.Clicked.Add([this] { _wantsToTryAgain.Complete(); });
    OnShow();
}

void InitialLoadingView::OnShow()
{
    Tween::Kill(&_bar);
    _bar.SetSize({BarWidth(0), _bar.Size().y});
}

void InitialLoadingView::SetProgress(float progress)
{
    Tween::Kill(&_bar);
    _bar.SizeDeltaTo({BarWidth(progress), _bar.Size().y}, 0.3s);
}

// Its ends are round, so that even an empty one has some width.
float InitialLoadingView::BarWidth(float progress) const
{
    return std::max(_bar.Size().y, progress * _fullWidth);
}

Task<> InitialLoadingView::AskToTryAgain()
{
    _track.SetActive(false);
    _trouble.SetActive(true);
    _wantsToTryAgain.Reset();
    co_await _wantsToTryAgain;
    _trouble.SetActive(false);
    _track.SetActive(true);
    OnShow();
}

} // namespace game
