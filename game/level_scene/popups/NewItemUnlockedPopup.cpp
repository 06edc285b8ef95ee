/*
 * Shows one obstacle in one of two ways, depending on _data.IsRevealed. Met during play, it takes
 * touches at once; just reached after a win, Reveal flies the icon in, fades in the rest and
 * accepts touches only at the end. _canContinue guards the closing by touch in both cases, while a
 * win during play closes the popup without one.
 */
#include "level_scene/popups/NewItemUnlockedPopup.h"

#include "board/level/LevelSignals.h"
#include "engine/Frame.h"
#include "engine/Random.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/ParticleGraphic.h"
#include "ui/audio/AudioManager.h"
#include "ui/kit/GoalIcons.h"
#include "ui/text/TypeWriter.h"

#include <array>
#include <utility>

namespace game {

REGISTER_COMPONENT(NewItemUnlockedPopup, Popup);

static constexpr std::array<std::string_view, 5> bangs{
    "sfx_new_item_fireworks_01", "sfx_new_item_fireworks_02", "sfx_new_item_fireworks_03",
    "sfx_new_item_fireworks_04", "sfx_new_item_fireworks_05"};

Task<> NewItemUnlockedPopup::OnPopulated()
{
    // FlyIn animates place and size, so the layout's values are kept as its goal.
    _iconPlace = _icon.AnchoredPosition();
    _iconSize = _icon.Size();
    return {};
}

Task<> NewItemUnlockedPopup::OnPreShow()
{
    // The player may have touched the obstacle while the move was under way that wins the level.
    _bus.Subscribe<LevelWonSignal>(this, &NewItemUnlockedPopup::OnLevelWon);
    _iconImage.SetSprite(_pictures.Find(_data.ItemId));
    _icon.SetAnchoredPosition(_iconPlace);
    _icon.SetSize(_iconSize);
    _nameText.SetText(_localization.Find(fmt::format("item_name_{}", _data.ItemId)));
    _description.SetText(GetDescription());
    _ribbon.SetActive(_data.IsRevealed);
    _others.SetAlpha(_data.IsRevealed ? 0.0f : 1.0f);
    _canContinue = !_data.IsRevealed;
    _touchHint.SetActive(_canContinue);
    return {};
}

std::string NewItemUnlockedPopup::GetDescription()
{
    return _localization.Find(_data.IsRevealed ? "next_item_unlocked_desc"
                                               : fmt::format("tutorial_new_item_{}", _data.ItemId));
}

void NewItemUnlockedPopup::OnShown()
{
    if (_data.IsRevealed) {
        Launch(Reveal());
        return;
    }
    Launch(Shine(0.1s));
    Launch(WriteName(0.4s));
}

Task<> NewItemUnlockedPopup::Reveal()
{
    // FlyIn takes 0.52s + 0.28s = 0.8s, and the other times depend on that: the shine starts just
    // before the icon lands, the name and the fade when it does. Change them together.
    _others.FadeTo(1, 0.16s).SetDelay(0.8s);
    _audioManager.PlayOnce("sfx_new_item_reveal");
    Launch(FlyIn());
    Launch(Shine(0.76s));
    Launch(WriteName(0.8s));
    Launch(PlayFireworks(1s));
    co_await Delay(1.2s);
    _touchHint.SetActive(true);
    _canContinue = true;
}

// The icon grows on its way, as if it came nearer, and settles in its place.
Task<> NewItemUnlockedPopup::FlyIn()
{
    _icon.SetPosition(_data.IconStart);
    // IconStart comes from another popup's transform. Reading it back as an anchored position
    // makes it comparable with _iconPlace.
    const Vec2 start = _icon.AnchoredPosition();
    _icon.SetSize(_data.IconStartSize);
    _icon.SizeDeltaTo(_iconSize * 1.3f, 0.52s, Ease::OutSine);
    // The first 40% of the way take 0.52s, the other 60% only 0.28s, so the icon rushes into its
    // place.
    co_await _icon.AnchoredMoveTo(start + (_iconPlace - start) * 0.4f, 0.52s, Ease::OutSine);
    _icon.SizeDeltaTo(_iconSize, 0.28s, Ease::InCirc);
    co_await _icon.AnchoredMoveTo(_iconPlace, 0.28s, Ease::InCirc);
}

Task<> NewItemUnlockedPopup::Shine(Seconds delay)
{
    co_await Delay(delay);
    _shine.Play();
}

Task<> NewItemUnlockedPopup::WriteName(Seconds delay)
{
    co_await Delay(delay);
    co_await _name.Play();
}

Task<> NewItemUnlockedPopup::PlayFireworks(Seconds delay)
{
    co_await Delay(delay);
    _audioManager.PlayOnce("sfx_new_item_fireworks_big");
    const Vec2 half = _sky.Size() / 2.0f;
    // This loop has no end of its own and needs at least one firework. The first one goes off with
    // the big bang, the later ones right after a random bang.
    for (std::size_t next = 0;; next = (next + 1) % _fireworks.size()) {
        ParticleGraphic& firework = *_fireworks[next];
        firework.Rectangle().SetAnchoredPosition(
            {SideRandom::Range(-half.x, half.x), SideRandom::Range(-half.y, half.y)});
        firework.Play();
        co_await Delay(Seconds(SideRandom::Range(0.6f, 1.0f)));
        _audioManager.PlayRandom(bangs);
    }
}

Task<> NewItemUnlockedPopup::RequestDismissOnBlockerTouch()
{
    if (!std::exchange(_canContinue, false))
        co_return;
    co_await Dismiss();
    // OnLevelWon dismisses the popup without coming through here, so OnDismissed isn't called
    // then.
    if (_data.OnDismissed)
        _data.OnDismissed();
}

} // namespace game
