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
    // It is a whole number of frames. Rounding must not decide whether one more comes, or the same moves
    // would make another game the next time.
    constexpr Seconds rounding = 1ms;
    return !IsWaiting() || Time::Now() - StartedToWait < MaxWait - rounding;
}

} // namespace game
