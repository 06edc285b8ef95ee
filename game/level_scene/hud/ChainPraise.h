#pragma once

#include "engine/scene/Handle.h"
#include "engine/scene/Object.h"
#include "engine/ui/RectTransform.h"

#include <vector>

namespace game {

using namespace engine;

class LevelStatusData;
struct EnhancedPhaseChangedSignal;
struct MeritocracyStateChangedSignal;

// Shows a word of praise when a long chain of matches has ended, unless the level is over or no move is left.
class ChainPraise : public RectComponent {
private:
    void Awake() override;
    void OnChainChanged(const MeritocracyStateChangedSignal& signal);
    void OnEnhancedPhaseChanged(const EnhancedPhaseChangedSignal& signal);
    void Praise();
    const Template* ChooseWord();

    Container& _container = inject;
    LevelStatusData& _levelStatus = inject;
    SignalBus& _bus = inject;

    // Words by the length of the chain.
    std::vector<const Template*> _long = field("long");
    const Template& _longer = field("longer");
    const Template& _longest = field("longest");

    int _steps = 0;
    // True from EnhancedPhase::Full until a move spends the charge. Words come without a voice meanwhile.
    bool _isMeterFull = false;
    int _last = -1;
    Handle<Object> _shown;
};

} // namespace game
