#include "devtools/AutoLevelPlayer.h"

#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/data/LevelStatusData.h"
#include "board/level/LevelGoalManager.h"
#include "board/level/LevelInputSystem.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/LevelSettleData.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Frame.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "mechanics/PossibleMatchData.h"

#include <fmt/format.h>

namespace game {

Task<bool> AutoLevelPlayer::PlayCurrentLevel()
{
    co_await Until([this] { return _levelStatus.State() >= LevelState::Playing; });
    const Seconds end = Time::Now() + MaxStuckTime;
    while (true) {
        co_await Until([this, end] { return IsReady() || Time::Now() > end; });
        if (!IsReady())
            co_return false;
        if (IsDecided())
            co_return true;
        Play(*FindBestPlay());
        // The board notices it with its next loop.
        co_await Delay(100ms);
    }
}

bool AutoLevelPlayer::IsReady() const
{
    return _levelSettleData.IsSettled && _possibleMatchData.State == PossibleMatchData::SearchState::Ready &&
           !_levelInputSystem.IsLocked();
}

bool AutoLevelPlayer::IsDecided() const
{
    return _levelStatus.State() > LevelState::Playing || _levelStatus.LastMove() ||
           _possibleMatchData.PossibleMatches.empty();
}

const PossibleMatch* AutoLevelPlayer::FindBestPlay() const
{
    const PossibleMatch* best = nullptr;
    float bestValue = 0;
    for (const PossibleMatch& move : _possibleMatchData.PossibleMatches)
        if (const float value = GetValue(move); best == nullptr || value > bestValue) {
            best = &move;
            bestValue = value;
        }
    return best;
}

float AutoLevelPlayer::GetValue(const PossibleMatch& move) const
{
    const auto isNeeded = [this](int itemId) {
        return _levelGoalManager.HasGoal(itemId) && !_levelGoalManager.IsCompleted(itemId);
    };
    const bool collects = isNeeded(
        move.Match.MatchColor != ItemColor::None ? ItemId::GetItemId(move.Match.MatchColor) : move.ToId);
    // Among equals chance decides.
    return 2 * static_cast<float>(move.Result) + (collects ? 1.0f : 0.0f) + Random::Range(0.0f, 0.5f);
}

void AutoLevelPlayer::Play(const PossibleMatch& move)
{
    if (move.To.IsNull())
        _levelInputSystem.Tap(move.From);
    else
        _levelInputSystem.Swipe(move.From, move.GetDirection());
}

std::string AutoLevelPlayer::Describe() const
{
    std::string text =
        fmt::format("{}, moves left {}, moves known {}, input locked {}, phantom walls {}\n",
                    _levelSettleData.IsSettled ? "settled" : "not settled", _levelStatus.MoveCount(),
                    _possibleMatchData.PossibleMatches.size(), _levelInputSystem.IsLocked(),
                    _levelPhantomWallData.IsThereAnyPhantomWalls());
    for (const Transaction* const transaction : _tm.ActiveTransactions())
        text += transaction->GetLogInfo() + "\n";
    for (int layer = 0; layer < _levelData.LayerCount(); ++layer)
        for (int y = 0; y < _levelData.Height(); ++y) {
            for (int x = 0; x < _levelData.Width(); ++x) {
                const ItemData& itemData = _levelData[{x, y, layer}];
                text += itemData.IsNull() ? "  . "
                                          : fmt::format("{:3}{}", itemData.Id,
                                                        " gdspm"[static_cast<std::size_t>(itemData.State)]);
            }
            text += "\n";
        }
    return text;
}

} // namespace game
