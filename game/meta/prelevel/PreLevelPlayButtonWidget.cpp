/*
 * Writes the play button's caption with its energy cost, colored when the player can't afford it
 * and struck out when it is free.
 */
#include "meta/prelevel/PreLevelPlayButtonWidget.h"

#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "ui/text/StrikeOut.h"

#include <fmt/format.h>

namespace game {

REGISTER_COMPONENT(PreLevelPlayButtonWidget);

void PreLevelPlayButtonWidget::SetText(std::string_view text, const Cost& cost)
{
    // The same digits go into the caption and to StrikeOut().
    const std::string energy = std::to_string(cost.Energy);
    _label.SetText(
        fmt::format("{} <sprite=0>{}{}", text, cost.IsAffordable ? "" : "<color=#FF4747>", energy));

    _freeRibbon.SetActive(cost.IsFree);
    _freeStick.object().SetActive(cost.IsFree);
    if (cost.IsFree)
        StrikeOut(energy, _label, _freeStick);
}

} // namespace game
