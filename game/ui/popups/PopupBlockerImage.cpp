#include "ui/popups/PopupBlockerImage.h"

#include "engine/Time.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/Object.h"
#include "engine/ui/Image.h"

#include <glm/geometric.hpp>

namespace game {

REGISTER_COMPONENT(PopupBlockerImage);

namespace {

constexpr Seconds FadeDuration = 0.05s;
// How far the finger of a hasty tap may slip, in parts of the screen's height.
constexpr float LargestSlip = 0.04f;

} // namespace

void PopupBlockerImage::ShowBelow(const Transform& popup, float alpha, Fading fading)
{
    // Leaving its old place may shift the popup's index.
    const int index = popup.SiblingIndex();
    transform().SetSiblingIndex(transform().SiblingIndex() < index ? index - 1 : index);

    _endOfPause.reset();
    Tween::Kill(&_image);
    object().SetActive(true);
    if (fading == Fading::On)
        _image.FadeTo(alpha, FadeDuration);
    else
        _image.SetAlpha(alpha);
}

void PopupBlockerImage::Hide()
{
    Tween::Kill(&_image);
    object().SetActive(true);
    _image.FadeTo(0, FadeDuration);
    _endOfPause = Time::Now() + TouchPause;
}

void PopupBlockerImage::OnPointerClick(PointerEvent& event)
{
    if (glm::distance(event.PressPosition, event.Position) < LargestSlip * Screen::Size().y)
        Touched.Tell();
}

// Not by a tween, which would end with the scene that has closed the popup, and leave the touches blocked.
void PopupBlockerImage::Tick()
{
    if (_endOfPause && Time::Now() >= *_endOfPause)
        object().SetActive(false);
}

} // namespace game
