/*
 * Fills a scrolling book with one widget per episode and marks each as completed, current or
 * ahead. Two indices drive it: the one the book opens with and the one the player is at, which
 * differ by one only when a transition is animated. OnPopulated must build the widgets before
 * OnPreShow sets the indices, and OnShown places the view and the headquarters by them. An
 * animated book then plays the transition, dismisses itself and calls back.
 */
#include "meta/map/book/BookPopup.h"

#include "app/bundles/AssetBundleManager.h"
#include "engine/Frame.h"
#include "engine/scene/Template.h"
#include "engine/text/Localization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Layout.h"
#include "meta/map/book/BookPopupItemWidget.h"
#include "meta/map/episodes/EpisodeContentManager.h"
#include "meta/map/episodes/EpisodeProgress.h"
#include "ui/audio/AudioManager.h"
#include "ui/kit/ScrollTo.h"

#include <array>

namespace game {

REGISTER_COMPONENT(BookPopup, Popup);

Task<> BookPopup::OnPopulated()
{
    _exitButton.Clicked.Add(this, &BookPopup::Close);
    for (const EpisodeMetaData& episode : _episodeContent.Episodes()) {
        auto& widget = _item.Make<BookPopupItemWidget>(object().container(), &_pages.transform());
        // Below the heavens, and each above the one before.
        widget.transform().SetSiblingIndex(1);
        // The size before the push is this city's index, so the widgets keep the order of
        // Episodes().
        widget.Init(static_cast<int>(_widgets.size()),
                    _assetBundleManager.LoadAsset<Sprite>(episode.Id + "_episode_preview_image"),
                    _localization.ToUpper(_localization.Find(episode.LocaleKey())));
        _widgets.push_back(&widget);
    }
    return {};
}

Task<> BookPopup::OnPreShow()
{
    using State = BookPopupItemWidget::State;
    // A player who has just finished a city is in the next one already, except after the last city.
    _current =
        _episodeContent.GetCurrentEpisodeIndex() + (_episodeProgress.IsLastEpisodeAndCompleted() ? 1 : 0);
    // With ten cities and the last one completed, _current is 10 and _shown is 9 when animated,
    // else 10. Animating needs _current to be at least 1, as LeadToNextEpisode reads the widget
    // before it.
    _shown = _current - (_data.Animate ? 1 : 0);
    const bool isGameFinished = _current == static_cast<int>(_widgets.size());
    for (int i = 0; i < static_cast<int>(_widgets.size()); ++i) {
        BookPopupItemWidget& widget = *_widgets[static_cast<std::size_t>(i)];
        widget.Show(i < _shown ? State::Completed : i == _shown ? State::Current : State::Ahead);
        if (isGameFinished)
            widget.LeadToHeavens();
    }
    // An animated ending starts with the seat at zero size, because LeadToNextEpisode makes it
    // grow.
    _heavensSeat.SetLocalScale(isGameFinished && !_data.Animate ? 1.0f : 0.0f);
    if (isGameFinished && _data.Animate)
        _audioManager.PlayOnce("sfx_book_ui_episode_complete");
    _exitButton.object().SetActive(!_data.Animate);
    _scroll.SetVertical(!_data.Animate);
    return {};
}

void BookPopup::OnShown()
{
    // The page centers are read right below, so the new widgets need their final places first.
    // Without animation both indices are equal, and the average is simply that page's center.
    _pages.LayOutNow();
    // On the way to the next city, both are seen.
    ScrollTo(_scroll, (PagePlace(_shown) + PagePlace(_current)) / 2.0f);
    _hq.transform().SetPosition(HQPlace(_shown).Position());
    _hq.Play("rests");
    if (_data.Animate)
        Launch(LeadToNextEpisode());
}

Vec2 BookPopup::PagePlace(int index) const
{
    // An index equal to the number of widgets fails the bounds check and so selects the heavens.
    const auto at = static_cast<std::size_t>(index);
    return (at < _widgets.size() ? _widgets[at]->Rectangle() : _heavens).WorldRect().Center();
}

const Transform& BookPopup::HQPlace(int index) const
{
    const auto at = static_cast<std::size_t>(index);
    return at < _widgets.size() ? _widgets[at]->HQPlace() : _heavensSeat;
}

Task<> BookPopup::LeadToNextEpisode()
{
    const auto next = static_cast<std::size_t>(_current);
    co_await Delay(500ms);
    _audioManager.PlayOnce("sfx_book_ui_new_episode_unlock");
    // Launched, so that both cities change while the headquarters is flying.
    Launch(_widgets[next - 1]->PlayCompleted());
    if (next < _widgets.size())
        Launch(_widgets[next]->PlayUnlocked());
    else
        _heavensSeat.ScaleTo(1, 0.3s, Ease::OutBack()).SetDelay(1.5s);
    co_await FlyHeadquarters(HQPlace(_current));
    co_await Delay(1s);
    // Copied into the coroutine first, so that nothing is read from the popup's data after it has
    // been dismissed.
    const std::function<void()> onCompleted = _data.OnCompleted;
    co_await Dismiss();
    if (onCompleted)
        onCompleted();
}

Task<> BookPopup::FlyHeadquarters(const Transform& target)
{
    // The middle point lies at half the way across and 80% of the way up: from (0, 0) to (100,
    // 200) it is (50, 160).
    const Vec3 from = _hq.transform().Position(), to = target.Position();
    _audioManager.PlayOnce("sfx_book_ui_hq_fly");
    const Handle<TrackEntry> flight = _hq.Play("steady");
    // Up first, then aside.
    co_await _hq.transform().MoveAlong(std::array{from, from + (to - from) * Vec3(0.5f, 0.8f, 0), to},
                                       BookPopupItemWidget::FlightTime, Ease::InOutSine);
    // The target has moved if the window has changed its shape meanwhile.
    _hq.transform().SetPosition(target.Position());
    _audioManager.PlayOnce("sfx_book_ui_hq_sit");
    if (flight)
        co_await *flight;
}

Task<> BookPopup::RequestDismissOnBlockerTouch()
{
    if (!_data.Animate)
        co_await Dismiss();
}

} // namespace game
