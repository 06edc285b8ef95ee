#include "engine/ui/Button.h"

#include "engine/animation/Property.h"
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
    for (Image* image : object().AllBelow<Image>(/*alsoInactive*/ true))
        image->SetGlow({.Saturation = _isInteractable ? 1.0f : 0.0f});
}

void Button::Click()
{
    if (!_isInteractable || !CanvasGroup::IsInteractable(Rectangle()))
        return;
    if (_sounds != nullptr && !_sound.empty())
        _sounds->PlayButtonSound(_sound);
    OnClick();
    _onClick();
    Clicked.Tell();
}

void Button::OnPointerDown(PointerEvent&)
{
    if (!_isInteractable || !CanvasGroup::IsInteractable(Rectangle()))
        return;
    _isPressed = true;
    SpringTo(_pressedScale, 60ms, Ease::OutQuad);
}

void Button::OnPointerUp(PointerEvent&)
{
    if (std::exchange(_isPressed, false))
        SpringTo(1, 250ms, Ease::OutBack(4));
}

void Button::OnPointerExit(PointerEvent& event)
{
    OnPointerUp(event);
}

void Button::OnPointerClick(PointerEvent&)
{
    Click();
}

void Button::SpringTo(float squeeze, Seconds duration, Ease ease)
{
    static const Tween::Property property =
        engine::property<&RectTransform::Squeeze, &RectTransform::SetSqueeze>();
    Tween::Kill(this);
    // Whoever stops the tweens of the face doesn't mean this one.
    Tween::To(&Face(), property, Vec4(squeeze), duration, ease).SetTarget(this);
}

} // namespace engine
