/*
 * Keeps the money meter of one try. Initialize sets the factors and decides whether this is one of
 * the first levels; after that, matches, special items and goals all pay through IncreaseValue. It
 * adds to the banked value or, in a long chain, to money that waits until EndMatchDepth. Changes
 * are told by a signal.
 */
#include "board/level/MeritocracyData.h"

#include "board/data/ItemId.h"
#include "board/data/LevelParseData.h"
#include "board/data/LevelStatusData.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/LevelSignals.h"
#include "board/level/LevelTry.h"
#include "board/level/RemainingMoveMeritocracyData.h"
#include "engine/container/SignalBus.h"
#include "mechanics/MatchInfo.h"

namespace game {

namespace {

constexpr float enhancedActivationPoint = 15;

float PointsOf(int matchType)
{
    switch (matchType) {
    case MatchInfo::Pop:
        return 1;
    case ItemId::Helibomb:
        return 2;
    case ItemId::Rocket:
        return 3;
    case ItemId::TNT:
        return 5;
    case ItemId::Discoball:
        return 8;
    default:
        return 0;
    }
}

float BonusOf(int chainStep)
{
    switch (chainStep) {
    case MeritocracyData::LongChain:
        return 30;
    case MeritocracyData::LongerChain:
        return 40;
    case MeritocracyData::LongestChain:
        return 75;
    default:
        return 0;
    }
}

} // namespace

void MeritocracyData::Initialize(const LevelParseData& level, const LevelTry& levelTry)
{
    const int colors = level.GetUniqueMatchItemCount();
    // Anything but two or three colours pays in full.
    _colorMultiplier = colors == 2 ? 0.5f : colors == 3 ? 0.75f : 1.0f;
    _moneyMultiplier = levelTry.MoneyMultiplier;

    // Levels count from 1 and the table from 0. With two entries in FirstGoals, level 2 reads the
    // second one, and level 3 is the first where everything pays. The money multiplier doesn't
    // apply to FirstGoals.
    const auto index = static_cast<std::size_t>(levelTry.LevelNo - 1);
    const std::vector<int>& first = _remainingMoveData.FirstGoals;
    _isDisabledByLevel = index < first.size();
    _totalGoalPoints = _isDisabledByLevel ? static_cast<float>(first[index])
                                          : static_cast<float>(_remainingMoveData.Goals) * _moneyMultiplier;
}

void MeritocracyData::GiveMatchDepthPoint(int matchType)
{
    // Counted first, so that the seventh match already gets its bonus and goes to the waiting
    // money. A plain pop there with three colours brings 0.75 * (1 + 30) = 23.25.
    ++_matchDepthCount;
    if (!_isDisabledByLevel)
        IncreaseValue(_colorMultiplier * (PointsOf(matchType) + BonusOf(_matchDepthCount)) *
                      _moneyMultiplier);
}

void MeritocracyData::AddMatchDepth()
{
    // The step itself pays nothing, but brings the chain nearer to LongChain.
    ++_matchDepthCount;
    if (!_isDisabledByLevel)
        Tell(_matchDepthCount, _chainValue);
}

void MeritocracyData::SpecialItemPopMatchItemPoint(int specialItemId)
{
    // Counted in the first levels, too, though it pays nothing there. The chain gets no longer.
    ++_lastPlayedLevelData.SpecialItemsPopMatchItemPointCount[specialItemId];
    if (!_isDisabledByLevel)
        IncreaseValue(_colorMultiplier * _moneyMultiplier);
}

void MeritocracyData::GiveEnhancedActivationPoint()
{
    if (!_isDisabledByLevel)
        IncreaseValue(_colorMultiplier * enhancedActivationPoint * _moneyMultiplier);
}

void MeritocracyData::EndMatchDepth()
{
    // Banked before it is cleared. After a short chain this is 0, so extra calls add nothing.
    _value += _chainValue;
    _matchDepthCount = 0;
    _autoMatchDepthCount = 0;
    _chainValue = 0;
    if (!_isDisabledByLevel)
        Tell(0, 0);
}

int MeritocracyData::CalculateRemainingMovePoint(int moveCount) const
{
    if (_isDisabledByLevel || _levelStatus.IsInfiniteMove())
        return 0;
    // Rounds down: 12 from the table with a multiplier of 1.2 pays 14. Nothing is banked here.
    return static_cast<int>(_moneyMultiplier * static_cast<float>(_remainingMoveData.GetValue(moveCount)));
}

// Goal money comes this way as well, so it also waits while a long chain runs. In the first levels
// it is banked at once, however long the chain is.
void MeritocracyData::IncreaseValue(float amount)
{
    (_matchDepthCount < LongChain || _isDisabledByLevel ? _value : _chainValue) += amount;
    if (_isDisabledByLevel)
        Tell(1, 1);
    else
        Tell(_matchDepthCount, _chainValue);
}

void MeritocracyData::Tell(int depth, float chainValue)
{
    _bus.Fire(
        MeritocracyStateChangedSignal{.Depth = depth, .Value = _value, .CurrentDepthValue = chainValue});
}

} // namespace game
