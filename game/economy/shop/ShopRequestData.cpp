/*
 * Joins the trigger's name and its details with an underscore, which is left out without details.
 */
#include "economy/shop/ShopRequestData.h"

#include "engine/Enumerators.h"

namespace game {

std::string ShopRequestData::DetailedShopOpenTrigger() const
{
    std::string trigger(engine::NameOf(Trigger));
    if (!TriggerDetails.empty())
        trigger += "_" + TriggerDetails;
    return trigger;
}

} // namespace game
