#include "engine/ui/Button.h"

#include "engine/animation/Property.h"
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
    ShowInteractable();
}

void Button::OnDisable()
{
    _isPressed = false;
    Tween::Kill(this);
    Face().SetSqueeze(1);
}

void Button::SetInteractable(bool isInteractable)
{
    if (_isInteractable == isInteractable)
        return;
    _isInteractable = isInteractable;
    ShowInteractable();
}

void Button::ShowInteractable()
{
    if (!_greysOut)
        return;
    const float saturation = _isInteractable ? 1 : 0;
    for (Image* image : object().AllBelow<Image>(/*alsoInactive*/ true))
        image->SetGlow({.Saturation = saturation});
    for (Label* label : object().AllBelow<Label>(/*alsoInactive*/ true))
        label->SetSaturation(saturation);
}

void Button::Click()
{
    if (!_isInteractable || !CanvasGroup::IsInteractable(Rectangle()))
        return;
    Play(_sound);
    OnClick();
    _onClick();
    Clicked.Tell();
}

void Button::ShowPressed()
{
    SpringTo(_pressedScale, 60ms, Ease::OutQuad);
}

void Button::ShowReleased()
{
    SpringTo(1, 250ms, Ease::OutBack(4));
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

void Button::SpringTo(float squeeze, Seconds duration, Ease ease)
{
    static const Tween::Property property =
        engine::property<&RectTransform::Squeeze, &RectTransform::SetSqueeze>();
    Tween::Kill(this);
    // Killing the tweens of the face must not stop this one.
    Tween::To(&Face(), property, Vec4(squeeze), duration, ease).SetTarget(this);
}

} // namespace engine
