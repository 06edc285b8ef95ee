#include "level_scene/hud/ChainPraise.h"

#include "board/level/LevelSignals.h"
#include "engine/Random.h"
#include "engine/SignalBus.h"
#include "engine/Template.h"
#include "level_scene/hud/MoneyMeter.h"
#include "level_scene/hud/PraiseText.h"
#include "specials/enhanced/EnhancedSignals.h"

namespace game {

REGISTER_COMPONENT(ChainPraise);

void ChainPraise::Awake()
{
    _bus.Subscribe(this, &ChainPraise::OnLevelStateChanged);
    _bus.Subscribe(this, &ChainPraise::OnMoveSpent);
    _bus.Subscribe(this, &ChainPraise::OnEnhancedPhaseChanged);
    _bus.Subscribe(this, &ChainPraise::OnChainChanged);
}

void ChainPraise::OnLevelStateChanged(const LevelStateChangedSignal& signal)
{
    _isPlaying = signal.State == LevelState::Playing;
}

void ChainPraise::OnMoveSpent(const MoveSpentSignal& signal)
{
    _hasMoves = signal.NewMoveCount > 0;
}

void ChainPraise::OnEnhancedPhaseChanged(const EnhancedPhaseChangedSignal& signal)
{
    _isCharged = signal.Phase >= EnhancedPhase::Full;
}

void ChainPraise::OnChainChanged(const MeritocracyStateChangedSignal& signal)
{
    if (signal.Depth < _steps)
        Praise();
    _steps = signal.Depth;
}

void ChainPraise::Praise()
{
    if (!_isPlaying || !_hasMoves || _shown)
        return;
    const Template* const word = ChooseWord();
    if (word == nullptr)
        return;
    auto& text = word->Make<PraiseText>(_container, &transform());
    if (_isCharged)
        text.KeepSilent();
    _shown = text.object();
}

const Template* ChainPraise::ChooseWord()
{
    if (_steps >= MoneyMeter::FireStep)
        return &_longest;
    if (_steps >= MoneyMeter::PotStep)
        return &_longer;
    if (_steps <= MoneyMeter::FirstStep || _long.empty())
        return nullptr;
    // Never the same twice in a row.
    const int count = static_cast<int>(_long.size());
    _last = _last < 0 ? Random::Range(0, count) : (_last + Random::Range(1, count)) % count;
    return _long[static_cast<std::size_t>(_last)];
}

} // namespace game
