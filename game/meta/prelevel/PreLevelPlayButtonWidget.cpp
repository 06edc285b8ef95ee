#include "meta/prelevel/PreLevelPlayButtonWidget.h"

#include "engine/scene/Object.h"
#include "engine/text/Label.h"

#include <fmt/format.h>

namespace game {

REGISTER_COMPONENT(PreLevelPlayButtonWidget);

void PreLevelPlayButtonWidget::SetText(std::string_view text, const Cost& cost)
{
    const std::string energy = std::to_string(cost.Energy);
    _label.SetText(
        fmt::format("{} <sprite=0>{}{}", text, cost.IsAffordable ? "" : "<color=#FF4747>", energy));

    const std::optional<Rect> number = cost.IsFree ? _label.Layout().Find(energy) : std::nullopt;
    _freeRibbon.SetActive(cost.IsFree);
    _freeStick.object().SetActive(number.has_value());
    if (number) {
        _freeStick.SetLocalPosition(Vec3(number->Center(), 0));
        _freeStick.SetSizeDelta({number->Size().x * 1.3f, _freeStick.SizeDelta().y});
    }
}

} // namespace game
