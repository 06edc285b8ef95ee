#include "meta/prelevel/PreLevelMoneyWidget.h"

#include "engine/animation/Skeleton.h"

#include <algorithm>
#include <fmt/format.h>

namespace game {

REGISTER_COMPONENT(PreLevelMoneyWidget);

void PreLevelMoneyWidget::Awake()
{
    // Moves the notes that fly around the highest pile and are hidden at lower bets.
    if (_money.Find("lives") != nullptr)
        _money.Play("lives", {.IsLooping = true, .Track = 1});
}

void PreLevelMoneyWidget::PlayMoneyAnimation(int oldBet, int newBet)
{
    const auto rest = [this, clip = fmt::format("Idle_x{}", newBet)] {
        _money.Play(clip, {.IsLooping = true});
    };
    if (oldBet == newBet) {
        rest();
        return;
    }
    // A pile shrinks as it grew.
    const auto [low, high] = std::minmax(oldBet, newBet);
    _money.Play(fmt::format("x{}_to_x{}", low, high), {.IsReversed = newBet < oldBet}).OnComplete(rest);
}

} // namespace game
