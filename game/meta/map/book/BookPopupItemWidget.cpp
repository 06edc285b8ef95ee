/*
 * Draws one city of the book and moves it between its states. Init sets what depends on the index
 * and stores the normal size, Show sets a state at once, and the two Play methods animate from the
 * state that Show has left. Their timings are counted in twentieths of the headquarters' flight,
 * which keeps them in step with it.
 */
#include "meta/map/book/BookPopupItemWidget.h"

#include "engine/Frame.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/ParticleGraphic.h"

#include <array>
#include <cmath>
#include <fmt/format.h>

namespace game {

REGISTER_COMPONENT(BookPopupItemWidget);

namespace {

// How the pictures lean, from city to city; then the same to the other side.
constexpr std::array<float, 3> Angles{7, -10, 4};
// Size of a city that the player hasn't reached.
constexpr float AheadScale = 0.9f;
// All that happens to a city takes a number of these.
constexpr Seconds Beat = BookPopupItemWidget::FlightTime / 20;

} // namespace

void BookPopupItemWidget::Init(int index, const Sprite* picture, const std::string& name)
{
    // The lean repeats every six cities: 7, -10, 4, -7, 10, -4. Index 4 gives turn 4, hence
    // -Angles[1], which is 10.
    const std::size_t turn = static_cast<std::size_t>(index) % (2 * Angles.size());
    _city.SetRotation(turn < Angles.size() ? Angles[turn] : -Angles[turn - Angles.size()]);
    // Odd cities are mirrored to the other side. The positions are flipped relative to their
    // present values, so a second Init would flip them back.
    if (index % 2 == 1) {
        for (RectTransform* const part : {&_city, &_circle})
            part->SetAnchoredPosition(part->AnchoredPosition() * Vec2(-1, 1));
        _behind.SetLocalScale({-1, 1, 1});
    }
    // Taken before Show scales the city. All later sizes are derived from it, so repeated calls
    // don't shrink the city further.
    _citySize = _city.LocalScale();
    _picture.SetSprite(picture);
    _name.SetText(fmt::format("{}. {}", index + 1, name));
}

void BookPopupItemWidget::Show(State state)
{
    const bool isCompleted = state == State::Completed;
    _stamp.SetActive(isCompleted);
    _dashes.object().SetActive(isCompleted);
    _dashes.SetFillAmount(1);
    _frame.SetTint(isCompleted ? _completedTint : White);
    _circle.object().SetActive(state == State::Current);
    _circle.SetLocalScale(1);
    for (Image* const part : {&_picture, &_ribbon})
        part->SetGlow(state == State::Ahead ? Glow{.Saturation = 0} : Glow());
    _city.SetLocalScale(state == State::Ahead ? _citySize * AheadScale : _citySize);
}

// The negated absolute value puts the dashes at a negative x, whichever side the city is on.
void BookPopupItemWidget::LeadToHeavens()
{
    RectTransform& way = _dashes.Rectangle();
    way.SetAnchoredPosition({-std::abs(_city.AnchoredPosition().x), way.AnchoredPosition().y});
    way.SetLocalAngles({0, 0, -30});
}

// Only the two beats of the city's own squeeze are awaited. The stamp, the circle and the dashes
// run on by themselves, and the dashes are full at beat 15.
Task<> BookPopupItemWidget::PlayCompleted()
{
    _completedParticle.Play();
    _stamp.SetActive(true);
    _stamp.transform().SetLocalScale({0, 1, 1});
    _stamp.transform().ScaleXTo(1, 2 * Beat, Ease::OutBack()).SetDelay(Beat);
    _circle.ScaleTo(0, 2 * Beat, Ease::InBack()).SetDelay(3 * Beat);
    // Emptied before being activated, so that the full line left by Show doesn't appear.
    _dashes.SetFillAmount(0);
    _dashes.object().SetActive(true);
    _dashes.FillTo(1, 6 * Beat).SetDelay(9 * Beat);

    _city.RotateBy(5, Beat, Ease::OutQuart);
    co_await _city.ScaleTo(_citySize * 0.9f, Beat, Ease::OutQuart);
    _frame.SetTint(_completedTint);
    // Takes back the 5 degrees added above, so the city ends with the lean from Init.
    _city.RotateBy(-5, Beat, Ease::OutBack());
    co_await _city.ScaleTo(_citySize, Beat, Ease::OutBack());
}

Task<> BookPopupItemWidget::PlayUnlocked()
{
    _circle.object().SetActive(true);
    _circle.SetLocalScale(0);
    _circle.ScaleTo(1, 2 * Beat, Ease::OutBack()).SetDelay(12 * Beat);
    // Twenty beats are one whole flight, so the city gets its colors and full size about when the
    // headquarters lands. The circle has already grown by beat 14.
    co_await Delay(20 * Beat);
    _activatedParticle.Play();
    for (Image* const part : {&_picture, &_ribbon})
        part->SetGlow({});
    co_await _city.ScaleTo(_citySize, Beat, Ease::OutBack(5));
}

} // namespace game
