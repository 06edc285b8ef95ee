/*
 * Maps an item id to its short report name: four special items are named here, and other ids take
 * the AnalyticsName of the in-game booster found for them.
 */
#include "online/analytics/BoosterAnalyticsName.h"

#include "board/data/ItemId.h"
#include "economy/InGameBoosters.h"

namespace game {

std::string_view GetBoosterAnalyticsName(int itemId)
{
    switch (itemId) {
    case ItemId::Helibomb:
        return "hb";
    case ItemId::Rocket:
        return "rkt";
    case ItemId::TNT:
        return "tnt";
    case ItemId::Discoball:
        return "db";
    default:
        break;
    }
    const InGameBooster* const booster = FindInGameBooster(itemId);
    return booster != nullptr ? booster->AnalyticsName : std::string_view();
}

} // namespace game
