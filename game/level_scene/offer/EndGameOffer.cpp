#include "level_scene/offer/EndGameOffer.h"

#include "board/data/ItemId.h"

#include <algorithm>

namespace game {

EndGameOffer EndGameOffer::ForStep(int step)
{
    static const std::vector<EndGameOffer> ladder{
        {.Step = 1, .Price = 900},
        {.Step = 2, .Price = 1900, .SpecialItems = {ItemId::Helibomb, ItemId::Rocket}, .FillsMeter = true},
        {.Step = 3, .Price = 2900, .SpecialItems = {ItemId::Helibomb, ItemId::TNT}, .FillsMeter = true},
        {.Step = 4, .Price = 3900, .SpecialItems = {ItemId::Helibomb, ItemId::Discoball}, .FillsMeter = true},
        {.Step = 5,
         .Price = 4900,
         .SpecialItems = {ItemId::Discoball, ItemId::Discoball},
         .FillsMeter = true},
    };
    return ladder[static_cast<std::size_t>(std::clamp(step, 1, static_cast<int>(ladder.size()))) - 1];
}

} // namespace game
