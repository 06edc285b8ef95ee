/*
 * Scales the letters of a label one after the other by moving their corners. Play() runs a linear
 * tween whose value is the time since the start, and Show() works out each letter's scale from
 * that time alone, so no state is kept per letter.
 */
#include "ui/text/TypeWriter.h"

#include "engine/text/Label.h"

#include <algorithm>
#include <cmath>

namespace game {

REGISTER_COMPONENT(TypeWriter);

namespace {

constexpr Seconds Settling = 0.2s;

} // namespace

void TypeWriter::OnEnable()
{
    _label.SetVisibleCharacters(0);
}

Tween TypeWriter::Play()
{
    // Ends a run that is still going, so that two tweens don't scale the same letters.
    Tween::Complete(this);
    _label.SetAlpha(1);
    _label.SetVisibleCharacters(Label::AllCharacters);
    // Hides the letters by scale at once, since they have just become visible at full size.
    Show(0s);
    const auto letters = static_cast<float>(_label.Layout().Characters().size());
    // The last letter begins after letters - 1 intervals. With the default fields, ten letters
    // take 0.45s + 0.2s + 0.2s = 0.85s.
    const Seconds all = _interval * std::max(letters - 1, 0.0f) + _duration * 0.8f + Settling;
    return Tween::To([] { return 0.0f; }, [this](float time) { Show(Seconds(time)); }, all.count(), all,
                     Ease::Linear)
        .SetTarget(this);
}

Tween TypeWriter::FadeTo(float alpha, Seconds duration)
{
    return _label.FadeTo(alpha, duration);
}

float TypeWriter::ScaleAt(Seconds time) const
{
    const Seconds growing = _duration * 0.8f;
    // The time is negative for a letter whose turn hasn't come, and its scale is then 0.
    if (time < growing)
        return _largest * Ease::InOutSine(std::max(time / growing, 0.0f));
    return std::lerp(_largest, 1.0f, Ease::InSine(std::min((time - growing) / Settling, 1.0f)));
}

void TypeWriter::Show(Seconds time)
{
    // Begins with unscaled corners each time. Scaling those of the last step would multiply the
    // scales.
    TextLayout& layout = _label.LayOutAnew();
    for (std::size_t i = 0; i < layout.Characters().size(); ++i) {
        const float scale = ScaleAt(time - _interval * static_cast<float>(i));
        const std::span<Vec2> corners =
            layout.Vertices().subspan(static_cast<std::size_t>(layout.Characters()[i].FirstVertex), 4);
        const Vec2 middle = (corners[0] + corners[2]) * 0.5f;
        for (Vec2& corner : corners)
            corner = middle + (corner - middle) * scale;
    }
}

} // namespace game
