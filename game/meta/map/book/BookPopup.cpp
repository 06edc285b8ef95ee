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
    const int shown = _current - (_data.Animate ? 1 : 0);
    for (int i = 0; i < static_cast<int>(_widgets.size()); ++i)
        _widgets[static_cast<std::size_t>(i)]->Show(i < shown    ? State::Completed
                                                    : i == shown ? State::Current
                                                                 : State::Ahead);
    _exitButton.object().SetActive(!_data.Animate);
    _scroll.SetVertical(!_data.Animate);
    return {};
}

void BookPopup::OnShown()
{
    _pages.LayOutNow();
    const RectTransform& place = HQPlace(_current - (_data.Animate ? 1 : 0));
    ScrollTo(_scroll, place);
    _hq.transform().SetPosition(place.Position());
    if (_data.Animate)
        Launch(LeadToNextEpisode());
}

const RectTransform& BookPopup::HQPlace(int index) const
{
    const auto at = static_cast<std::size_t>(index);
    return at < _widgets.size() ? _widgets[at]->HQPlace() : _heavensSeat;
}

Task<> BookPopup::LeadToNextEpisode()
{
    const auto next = static_cast<std::size_t>(_current);
    co_await Delay(500ms);
    _audioManager.PlayOnce("sfx_book_ui_episode_complete");
    Launch(_widgets[next - 1]->PlayCompleted());
    co_await Delay(400ms);
    co_await FlyHeadquarters(&HQPlace(_current));
    if (next < _widgets.size()) {
        _audioManager.PlayOnce("sfx_book_ui_new_episode_unlock");
        co_await _widgets[next]->PlayUnlocked();
    }
    co_await Delay(1s);
    const std::function<void()> onCompleted = _data.OnCompleted;
    co_await Dismiss();
    if (onCompleted)
        onCompleted();
}

Task<> BookPopup::FlyHeadquarters(const RectTransform* target)
{
    const Vec3 from = _hq.transform().Position(), to = target->Position();
    _audioManager.PlayOnce("sfx_book_ui_hq_fly");
    _hq.Play("flies");
    // Up first, then aside.
    co_await _hq.transform().MoveAlong(std::array{from, from + (to - from) * Vec3(0.5f, 0.8f, 0), to}, 2.857s,
                                       Ease::InOutSine);
    // The target has moved if the window has changed its shape meanwhile.
    _hq.transform().SetPosition(target->Position());
    _hq.Play("rests");
    _audioManager.PlayOnce("sfx_book_ui_hq_sit");
}

Task<> BookPopup::RequestDismissOnBlockerTouch()
{
    if (!_data.Animate)
        co_await Dismiss();
}

} // namespace game
