#include "ui/widgets/SpeechBubble.h"

#include "app/util/InputHandler.h"
#include "engine/Time.h"
#include "engine/text/Label.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENT(SpeechBubble);

namespace {

constexpr Seconds Popping = 0.1s;
// To the edge of the screen, and from the tip to the bubble's corners.
constexpr float Margin = 20, Corner = 70;

} // namespace

void SpeechBubble::SetText(std::string_view text)
{
    _label.SetText(text);
    _bubble.SetSize(_label.Measure(text, _mostWidth) - _label.Rectangle().SizeDelta());
}

void SpeechBubble::ShowFor(Seconds time)
{
    Begin();
    _popUpFrame = Time::FrameCount();
    _group.SetAlpha(0);
    transform().SetLocalScale(0);
    _group.FadeTo(1, Popping);
    transform().ScaleTo(1, Popping);
    _group.FadeTo(0, Popping).SetDelay(Popping + time).OnComplete([this] { object().SetActive(false); });
}

Tween SpeechBubble::Show(Seconds fading)
{
    if (!object().IsActive())
        _group.SetAlpha(0);
    Begin();
    transform().SetLocalScale(1);
    return _group.FadeTo(1, fading);
}

Tween SpeechBubble::Hide(Seconds fading)
{
    if (!object().IsActive())
        return {};
    Tween::Kill(&_group);
    return _group.FadeTo(0, fading).OnComplete([this] { object().SetActive(false); });
}

// A popup that closes takes its bubble with it. Otherwise the bubble would come back with the popup, perhaps
// faded out, and keep touches from what lies below.
void SpeechBubble::OnDisable()
{
    object().SetActive(false);
}

void SpeechBubble::Begin()
{
    Tween::Kill(&_group);
    Tween::Kill(&transform());
    _popUpFrame.reset();
    object().SetActive(true);
    StayOnScreen();
}

void SpeechBubble::Tick()
{
    if (!_popUpFrame || *_popUpFrame == Time::FrameCount() || !InputHandler::IsInputStarted())
        return;
    Tween::Kill(&_group);
    Tween::Kill(&transform());
    object().SetActive(false);
}

void SpeechBubble::StayOnScreen()
{
    const RectTransform& screen = object().FindAbove<Canvas>()->Root().Rectangle();
    const float half = _bubble.Size().x / 2;
    const float tip = screen.ToLocal(transform().Position()).x;
    const float most = std::max(screen.Size().x / 2 - Margin - half, 0.0f);
    const float aside = std::clamp(tip, -most, most) - tip;
    const float mostAside = std::max(half - Corner, 0.0f);
    _bubble.SetAnchoredPosition({std::clamp(aside, -mostAside, mostAside), _bubble.AnchoredPosition().y});
}

} // namespace game
