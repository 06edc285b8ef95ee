#pragma once

#include "engine/container/Inject.h"

namespace game {

class LastPlayedLevelData;
class LevelStatusData;
struct LevelParseData;
struct LevelTry;
struct RemainingMoveMeritocracyData;

// The money meter: what the player earns in a level by playing well. Matches of one move make a chain; from
// the step LongChain on their money is only banked when the chain ends. In the first levels only goals pay.
class MeritocracyData {
public:
    // The steps of a chain that bring a bonus.
    static constexpr int LongChain = 7;
    static constexpr int LongerChain = 12;
    static constexpr int LongestChain = 18;

    void Initialize(const LevelParseData& level, const LevelTry& levelTry);

    void GiveGoalPoint(float point) { IncreaseValue(point); }
    // Call it for each match, with its MatchInfo::MatchType.
    void GiveMatchDepthPoint(int matchType);
    // Makes the chain longer without a match, for a special item that was played.
    void AddMatchDepth();
    void AddAutoMatchDepth() { ++_autoMatchDepthCount; }
    // Call it for each match item that a special item pops.
    void SpecialItemPopMatchItemPoint(int specialItemId);
    void GiveEnhancedActivationPoint();
    // Ends the chain and banks its money. Call it at each new move and when the board comes to rest.
    void EndMatchDepth();

    // The money that is banked.
    float Value() const { return _value; }
    // The money as a whole number, as the player sees and gets it. The 0.01 makes up for rounding errors in
    // what the items of a goal pay.
    static int ToPoints(float value) { return static_cast<int>(value + 0.01f); }
    // The money that all goals of the level pay together.
    float CurrentTotalGoalPoints() const { return _totalGoalPoints; }
    int CalculateRemainingMovePoint(int moveCount) const;
    // Plain matches that came by themselves since the last move.
    int AutoMatchDepthCount() const { return _autoMatchDepthCount; }
    bool IsDisabledByLevel() const { return _isDisabledByLevel; }

private:
    void IncreaseValue(float amount);
    void Tell(int depth, float chainValue);

    LastPlayedLevelData& _lastPlayedLevelData = inject;
    LevelStatusData& _levelStatus = inject;
    RemainingMoveMeritocracyData& _remainingMoveData = inject;
    SignalBus& _bus = inject;

    // Below 1 with two or three colours, where matching is easy.
    float _colorMultiplier = 1;
    float _moneyMultiplier = 1;
    bool _isDisabledByLevel = false;

    float _totalGoalPoints = 0;
    float _value = 0;
    int _matchDepthCount = 0;
    int _autoMatchDepthCount = 0;
    float _chainValue = 0;
};

} // namespace game
