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
    // MaxWait is a whole number of frames: without this margin, rounding would decide whether one more
    // passes, and the same moves wouldn't always make the same game.
    constexpr Seconds rounding = 1ms;
    return !IsWaiting() || Time::Now() - StartedToWait < MaxWait - rounding;
}

} // namespace game
