/*
 * Maps item ids to the short codes for reports. The codes are literals, so the returned views stay
 * valid; callers have to expect an empty one for other ids.
 */
#include "board/items/BoosterAnalyticsName.h"

#include "board/data/ItemId.h"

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
    case ItemId::Hammer:
        return "but";
    case ItemId::Cutter:
        return "sli";
    case ItemId::Chilibomb:
        return "mrf";
    case ItemId::Ladle:
        return "mon";
    default:
        return {};
    }
}

} // namespace game
