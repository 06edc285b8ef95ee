#include "mechanics/ItemMatchData.h"

#include "engine/Time.h"

namespace game {

ItemMatchData ItemMatchData::Of(const ItemData& itemData)
{
    return {.Index = itemData.Index,
            .State = itemData.State,
            .Features = itemData.Features,
            .Color = itemData.Color};
}

void ItemMatchData::SetAsWaiting()
{
    if (IsValidForMatch() && !IsWaiting())
        StartedToWait = Time::Now();
}

bool ItemMatchData::CanWaitMore() const
{
    return !IsWaiting() || Time::Now() - StartedToWait < MaxWait;
}

} // namespace game
