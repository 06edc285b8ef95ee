#pragma once

#include "engine/Handle.h"
#include "engine/Object.h"
#include "engine/ui/RectTransform.h"

#include <vector>

namespace game {

using namespace engine;

struct EnhancedPhaseChangedSignal;
struct LevelStateChangedSignal;
struct MeritocracyStateChangedSignal;
struct MoveSpentSignal;

// Has a word for the player when a long chain of matches has ended. It keeps silent when the level ends with
// it.
class ChainPraise : public RectComponent {
private:
    void Awake() override;
    void OnChainChanged(const MeritocracyStateChangedSignal& signal);
    void OnLevelStateChanged(const LevelStateChangedSignal& signal);
    void OnMoveSpent(const MoveSpentSignal& signal);
    void OnEnhancedPhaseChanged(const EnhancedPhaseChangedSignal& signal);
    void Praise();
    const Template* ChooseWord();

    Container& _container = inject;
    SignalBus& _bus = inject;

    // Words by the length of the chain.
    std::vector<const Template*> _long = field("long");
    const Template& _longer = field("longer");
    const Template& _longest = field("longest");

    int _steps = 0;
    bool _isPlaying = false;
    bool _hasMoves = true;
    // The chef has other things on her mind.
    bool _isCharged = false;
    int _last = -1;
    Handle<Object> _shown;
};

} // namespace game
