/*
 * Keeps a bar's width and its label in step with a value and its whole. Whether set at once or
 * tweened, the width goes through SetPart, which is the setter of the tweened property. Show has
 * to store the whole before CountTo is called, as CountTo takes both the fraction and the number's
 * suffix from it.
 */
#include "ui/widgets/ProgressBar.h"

#include "engine/animation/Property.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"

#include <algorithm>
#include <cmath>

namespace game {

REGISTER_COMPONENT(ProgressBar);

static const Property part = property<&ProgressBar::Part, &ProgressBar::SetPart>("part");

void ProgressBar::SetPart(float part)
{
    _part = std::clamp(part, 0.0f, 1.0f);
    // The bar's ends are round, so its filled part is at least as wide as it is high.
    const Vec2 room = _fill.Rectangle().ParentRectangle()->Size();
    const float round = std::min(room.y / room.x, 1.0f);
    // With a _start of 0.2, a part of 0.5 fills 0.6 of the width.
    _fill.Rectangle().SetAnchors({0, 0}, {std::max(std::lerp(_start, 1.0f, _part), round), 1});
    // At 0 the least width above would still leave a stub, so the fill is hidden.
    _fill.object().SetActive(_part > 0);
}

Tween ProgressBar::FillTo(float part, Seconds duration, Ease ease)
{
    Tween::Kill(this);
    return Tween::To(this, game::part, Vec4(part), duration, ease);
}

void ProgressBar::Show(int value, int whole)
{
    Tween::Kill(this);
    _value = value;
    _whole = whole;
    SetPart(whole > 0 ? static_cast<float>(value) / static_cast<float>(whole) : 0);
    if (_numbers != nullptr) {
        Tween::Kill(_numbers);
        _numbers->SetText(GroupDigits(value) + _separator + GroupDigits(whole));
    }
}

Tween ProgressBar::CountTo(int value, Seconds counting, std::optional<Seconds> filling)
{
    if (_numbers != nullptr) {
        Tween::Kill(_numbers);
        // Counts from the value given last, so _value may change only after this.
        _numbers->Count(_value, value, counting, {.Suffix = _separator + GroupDigits(_whole)});
    }
    _value = value;
    return FillTo(_whole > 0 ? static_cast<float>(value) / static_cast<float>(_whole) : 0,
                  filling.value_or(counting));
}

} // namespace game
