/*
 * Looks up what the player is offered, from moves alone to two special items and a full meter.
 */
#include "level_scene/offer/EndGameOffer.h"

#include "board/data/ItemId.h"

#include <algorithm>

namespace game {

EndGameOffer EndGameOffer::ForStep(int step)
{
    static const std::vector<EndGameOffer> ladder{
        {.Price = 900},
        {.Price = 1900, .SpecialItems = {ItemId::Helibomb, ItemId::Rocket}, .FillsMeter = true},
        {.Price = 2900, .SpecialItems = {ItemId::Helibomb, ItemId::TNT}, .FillsMeter = true},
        {.Price = 3900, .SpecialItems = {ItemId::Helibomb, ItemId::Discoball}, .FillsMeter = true},
        {.Price = 4900, .SpecialItems = {ItemId::Discoball, ItemId::Discoball}, .FillsMeter = true},
    };
    // Steps count from 1 and indexes from 0. Step 0 gives the first offer, and step 7 the fifth,
    // at 4900.
    return ladder[static_cast<std::size_t>(std::clamp(step, 1, static_cast<int>(ladder.size()))) - 1];
}

} // namespace game
