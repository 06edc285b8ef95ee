/*
 * Show undoes all that Fade changes, namely alpha, touch blocking and tint, so that one label can
 * serve many transactions in turn.
 */
#include "devtools/canvas/TransactionDebugLabel.h"

#include "engine/text/Label.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENT(TransactionDebugLabel);

void TransactionDebugLabel::Show(int poolInstanceId, std::string_view text)
{
    _poolInstanceId = poolInstanceId;
    _group.SetAlpha(1);
    _group.SetBlocksTouches(true);
    _background.SetTint(_activeColor);
    _label.SetText(text);
    // Two lines of text have one line break, which gives 2 * 50 = 100 units of height by default.
    const auto lines = static_cast<float>(std::ranges::count(text, '\n') + 1);
    Rectangle().SetSize({Rectangle().Size().x, lines * _lineHeight});
}

Task<> TransactionDebugLabel::Fade()
{
    _group.SetAlpha(0.8f);
    // The player can move again, also below the list.
    _group.SetBlocksTouches(false);
    // The two animations run one after the other, so the fade takes about 1.65 seconds in all.
    co_await _background.TintTo(_inactiveColor, 0.15s);
    co_await _group.FadeTo(0, 1.5s);
}

} // namespace game
