/*
 * Gathers what giving up the level would cost: streak, events, money, in this order. The first two
 * are added only where there is something to lose, but the money goes in unconditionally, so the
 * list is never empty and a caller may take its front.
 */
#include "level_scene/offer/ProgressAtStake.h"

#include "board/level/LastPlayedLevelData.h"
#include "economy/WinStreakController.h"
#include "economy/WinStreakRewardData.h"
#include "level_scene/LevelRewards.h"
#include "liveops/LiveopsManager.h"

namespace game {

std::vector<ProgressLoss> ProgressAtStake::FindLosses() const
{
    std::vector<ProgressLoss> losses;
    const int streak = _winStreakController.CurrentStreakBeforeLevel();
    // The bet multiplies the energy but not the streak: a reward of 10 at a bet of 3 is reported
    // as 30.
    if (_winStreakController.IsUnlocked() && streak > 0)
        losses.push_back({.What = ProgressLoss::Kind::WinStreak,
                          .Amount = streak,
                          .Energy = WinStreakRewardData::GetEnergyRewardCount(streak) *
                                    _lastPlayedLevelData.CurrentBetMultiplier});
    if (auto liveops = _liveopsManager.GetPromisedLiveOpsProgressDataOnQuit(); !liveops.empty())
        losses.push_back({.What = ProgressLoss::Kind::Liveops, .Liveops = std::move(liveops)});
    losses.push_back({.What = ProgressLoss::Kind::Money,
                      .Amount = _levelRewards.CalculateWonMoneyAmountWithoutRemainingMoves()});
    return losses;
}

} // namespace game
