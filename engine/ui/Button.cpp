/*
 * Turns pointer events into clicks, sounds and a pressed look. Down and up change the look and
 * play their sounds, while a click goes through Click, which code may also call. ShowGlow derives
 * brightness and saturation from the current state, so it has to run after each change of that
 * state.
 */
#include "engine/ui/Button.h"

#include "engine/text/Label.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

#include <algorithm>
#include <utility>

namespace engine {

REGISTER_COMPONENT(Button);

void Button::Awake()
{
    const std::vector<Graphic*> graphics = object().AllBelow<Graphic>(/*alsoInactive*/ true);
    if (!graphics.empty() && std::ranges::none_of(graphics, &Graphic::IsTouchTarget))
        graphics.front()->SetTouchTarget(true);
    ShowGlow();
}

void Button::OnDisable()
{
    // No pointer event is needed to let go: a button disabled under a finger comes back released,
    // and no release sound is played.
    _isPressed = false;
    ShowReleased();
}

void Button::SetInteractable(bool isInteractable)
{
    if (_isInteractable == isInteractable)
        return;
    _isInteractable = isInteractable;
    ShowGlow();
}

void Button::ShowGlow()
{
    // Neither effect is in use, so the pictures keep whatever glow they have been given elsewhere.
    if (!_greysOut && _pressedBrightness == 1)
        return;
    const Glow glow{.Brightness = _looksPressed ? _pressedBrightness : 1,
                    .Saturation = _greysOut && !_isInteractable ? 0.0f : 1.0f};
    for (Image* image : object().AllBelow<Image>(/*alsoInactive*/ true))
        image->SetGlow(glow);
    for (Label* label : object().AllBelow<Label>(/*alsoInactive*/ true))
        label->SetSaturation(glow.Saturation);
}

void Button::Click()
{
    // Unlike a press, a click needs both the button and its group to be interactable.
    if (!_isInteractable || !CanvasGroup::IsInteractable(Rectangle()))
        return;
    Play(_sound);
    OnClick();
    _onClick();
    Clicked.Tell();
}

void Button::ShowPressed()
{
    _looksPressed = true;
    Face().SetSqueeze(_pressedScale);
    ShowGlow();
}

void Button::ShowReleased()
{
    _looksPressed = false;
    Face().SetSqueeze(1);
    ShowGlow();
}

void Button::OnPointerDown(PointerEvent&)
{
    // A second finger changes nothing.
    if (_isPressed || !CanvasGroup::IsInteractable(Rectangle()))
        return;
    _isPressed = true;
    Play(_pressSound);
    ShowPressed();
}

void Button::OnPointerUp(PointerEvent&)
{
    // Leaving the button already counts as letting go, so an up that follows an exit finds false
    // here and the release sound isn't played twice.
    if (!std::exchange(_isPressed, false))
        return;
    Play(_releaseSound);
    ShowReleased();
}

void Button::OnPointerExit(PointerEvent& event)
{
    OnPointerUp(event);
}

void Button::OnPointerClick(PointerEvent&)
{
    Click();
}

void Button::Play(const std::string& sound) const
{
    if (_sounds != nullptr && !sound.empty())
        _sounds->PlayButtonSound(sound);
}

} // namespace engine
