/*
 * Follows the depth of the match chain through signals and, when it drops, makes a word from a
 * template picked by the length reached. A full meter only takes the voice from the word.
 */
#include "level_scene/hud/ChainPraise.h"

#include "board/data/LevelStatusData.h"
#include "board/level/LevelSignals.h"
#include "engine/Random.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Template.h"
#include "level_scene/hud/MoneyMeter.h"
#include "level_scene/hud/PraiseText.h"
#include "specials/enhanced/EnhancedSignals.h"

namespace game {

REGISTER_COMPONENT(ChainPraise);

void ChainPraise::Awake()
{
    _bus.Subscribe(this, &ChainPraise::OnEnhancedPhaseChanged);
    _bus.Subscribe(this, &ChainPraise::OnChainChanged);
}

void ChainPraise::OnEnhancedPhaseChanged(const EnhancedPhaseChangedSignal& signal)
{
    _isMeterFull = signal.Phase >= EnhancedPhase::Full;
}

void ChainPraise::OnChainChanged(const MeritocracyStateChangedSignal& signal)
{
    // A drop from 5 to 0 means that the chain has ended. _steps must keep the 5 until Praise() has
    // chosen by it, so it is updated afterwards.
    if (signal.Depth < _steps)
        Praise();
    _steps = signal.Depth;
}

void ChainPraise::Praise()
{
    // _shown is set while an earlier word is still there, so words don't pile up.
    if (!_levelStatus.CanPlay() || _shown)
        return;
    const Template* const word = ChooseWord();
    if (word == nullptr)
        return;
    auto& text = word->Make<PraiseText>(_container, &transform());
    if (_isMeterFull)
        text.LeaveOutVoice();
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
    // With 3 words and _last = 1, adding 1 or 2 gives 2 or 0, but not 1.
    _last = _last < 0 ? SideRandom::Range(0, count) : (_last + SideRandom::Range(1, count)) % count;
    return _long[static_cast<std::size_t>(_last)];
}

} // namespace game
