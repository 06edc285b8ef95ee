/*
 * Opens and closes the level's menu and keeps it shut while the level can't be played. Whether it
 * is open is read from the menu object's active flag, and Tick(), the shade, the menu button and
 * the exit all close it through Close(). Open() switches hints off and Close() switches them on
 * again with the same owner.
 */
#include "level_scene/hud/LevelMenu.h"

#include "board/data/LevelStatusData.h"
#include "board/level/LevelSignals.h"
#include "boosters/GameplayTutorialManager.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/popups/PopupManager.h"

namespace game {

REGISTER_COMPONENT(LevelMenu);

void LevelMenu::Awake()
{
    _button.Clicked.Add(this, &LevelMenu::Toggle);
    _shadeButton.Clicked.Add(this, &LevelMenu::Close);
    _exitButton.Clicked.Add(this, &LevelMenu::Leave);
    // The full size has to be read before Open() animates it, and before HideExit() reduces it.
    _size = _menu.SizeDelta();
    if (_tutorials.IsFirstLevelTutorial())
        HideExit();
    _button.SetInteractable(false);
}

// In the first level the player can't go to the map yet. The exit is topmost, so the menu gets lower.
void LevelMenu::HideExit()
{
    // Needs at least two entries. With the top ones at y 180 and 110, the menu loses 70 of its
    // height.
    _exitButton.object().SetActive(false);
    const auto height = [](const RectTransform* entry) { return entry->AnchoredPosition().y; };
    _size.y -= height(_entries.back()) - height(_entries.at(_entries.size() - 2));
}

void LevelMenu::Tick()
{
    const bool canBeUsed = _levelStatus.CanPlay() && !_tutorials.IsPlayingTutorial();
    // The button's own state serves as the memory of the last frame, so the rest runs only on a
    // change.
    if (canBeUsed == _button.IsInteractable())
        return;
    _button.SetInteractable(canBeUsed);
    if (!canBeUsed)
        Close();
}

void LevelMenu::Toggle()
{
    if (_menu.object().IsActive())
        Close();
    else
        Open();
}

void LevelMenu::Open()
{
    _bus.TryFire(SetHintStateSignal{.Owner = this, .IsEnabled = false});
    _shade.SetAlpha(0);
    _shade.object().SetActive(true);
    _shade.FadeTo(1, _duration * 0.5f);
    _menu.object().SetActive(true);
    _menu.SetSizeDelta(_size * Vec2(1, 0.2f));
    _menu.SizeDeltaTo(_size, _duration, Ease::OutSine);

    Seconds delay = _duration * 0.15f;
    for (RectTransform* const entry : _entries) {
        // A tween from an earlier opening may still be running if the menu was closed quickly, and
        // would compete with the new one.
        Tween::Kill(entry);
        entry->SetLocalScale(0);
        entry->ScaleTo(1, _duration * 0.8f, Ease::OutBack()).SetDelay(delay);
        // With the default 0.25 s, entries start 37.5 ms apart and grow for 200 ms each.
        delay += _duration * 0.15f;
    }
}

void LevelMenu::Close()
{
    // Makes repeated calls harmless: hints are switched on once per opening.
    if (!_menu.object().IsActive())
        return;
    _bus.TryFire(SetHintStateSignal{.Owner = this, .IsEnabled = true});
    _shade.object().SetActive(false);
    _menu.object().SetActive(false);
    _popupManager.PauseTouches();
}

void LevelMenu::Leave()
{
    Close();
    // The level may have ended in this frame, before Tick() could close the menu.
    if (_levelStatus.CanPlay())
        _popupManager.Show("level_quit");
}

} // namespace game
