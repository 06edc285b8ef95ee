#include "meta/map/book/BookPopupItemWidget.h"

#include "engine/Frame.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/ParticleGraphic.h"

#include <array>
#include <fmt/format.h>

namespace game {

REGISTER_COMPONENT(BookPopupItemWidget);

namespace {

// How the pictures lean, from city to city; then the same to the other side.
constexpr std::array<float, 3> Angles{7, -10, 4};
// Size of a city that the player hasn't reached.
constexpr float AheadScale = 0.9f;

} // namespace

void BookPopupItemWidget::Init(int index, const Sprite* picture, const std::string& name)
{
    const std::size_t turn = static_cast<std::size_t>(index) % (2 * Angles.size());
    _city.SetRotation(turn < Angles.size() ? Angles[turn] : -Angles[turn - Angles.size()]);
    if (index % 2 == 1) {
        for (RectTransform* const part : {&_city, &_beside})
            part->SetAnchoredPosition(part->AnchoredPosition() * Vec2(-1, 1));
        _beside.SetLocalScale({-1, 1, 1});
    }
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
    _picture.SetGlow(state == State::Ahead ? Glow{.Saturation = 0} : Glow());
    _lock.object().SetActive(state == State::Ahead);
    _city.SetLocalScale(state == State::Ahead ? _citySize * AheadScale : _citySize);
}

Task<> BookPopupItemWidget::PlayCompleted()
{
    Transform& stamp = _stamp.transform();
    _stamp.SetActive(true);
    stamp.SetLocalScale(2.2f);
    co_await stamp.ScaleTo(1, 0.15s, Ease::InQuad);
    _stampEffect.Play();
    _frame.TintTo(_completedTint, 0.25s);
    _city.ShakePosition(
        {
            .Strength = {6, 6, 0, 0},
              .Vibrato = 30
    },
        0.3s);

    co_await Delay(600ms);
    _circle.ScaleTo(0, 0.25s, Ease::InBack());
    _dashes.SetFillAmount(0);
    _dashes.object().SetActive(true);
    co_await _dashes.FillTo(1, 0.8s);
}

Task<> BookPopupItemWidget::PlayUnlocked()
{
    _circle.object().SetActive(true);
    _circle.SetLocalScale(0);
    _circle.ScaleTo(1, 0.25s, Ease::OutBack());
    const Handle<TrackEntry> opening = _lock.Play("open");
    co_await Delay(0.4s);
    _unlockEffect.Play();
    _picture.GlowTo({}, 0.5s);
    _city.ScaleTo(_citySize, 0.15s, Ease::OutBack(5));
    if (opening)
        co_await *opening;
    _lock.object().SetActive(false);
}

} // namespace game
