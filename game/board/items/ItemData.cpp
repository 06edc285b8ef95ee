/*
 * Fills a grid record from a live item and formats records as text; Of leaves Pos and gridIndex at
 * their defaults, so the caller must place the record.
 */
#include "board/items/ItemData.h"

#include "board/data/ItemId.h"
#include "board/items/Item.h"

#include <fmt/format.h>

namespace game {

ItemData ItemData::Of(Item& item)
{
    return {.Index = item.Index(),
            .Id = item.Id(),
            .item = &item,
            .GoalId = item.GoalId(),
            .Color = ItemId::GetItemColor(item.Id()),
            .State = item.StartingState(),
            .Features = item.Features()};
}

std::string ItemData::ToString() const
{
    return fmt::format("({}|{})", Id, gridIndex.ToString());
}

} // namespace game
