/*
 * Fades the hint's text in and out with tweens on its label. WaitForTouch() stays suspended on
 * `_touched` until Touch() completes it.
 */
#include "ui/popups/TouchHint.h"

#include "engine/text/Label.h"
#include "engine/text/Localization.h"

namespace game {

REGISTER_COMPONENT(TouchHint);

void TouchHint::OnEnable()
{
    _label.SetAlpha(0);
}

Task<> TouchHint::Announce(std::string term)
{
    co_await _label.FadeTo(0, 0.15s);
    _label.SetText(_localization.Find(term));
    _label.FadeTo(1, 0.45s);
}

Task<> TouchHint::WaitForTouch(std::string term, Seconds fading)
{
    Tween::Kill(&_label);
    _label.SetText(_localization.Find(term));
    _label.FadeTo(1, fading);
    // Drops a completion left by an earlier touch, which would otherwise end the new wait at once.
    _touched.Reset();
    co_await _touched;
    // After an early touch the text is still fading in.
    Tween::Kill(&_label);
    _label.FadeTo(0, 0.15s);
}

} // namespace game
