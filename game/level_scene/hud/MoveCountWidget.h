#pragma once

#include "engine/Task.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

class AudioManager;
struct MoveSpentSignal;

// The moves that are left.
class MoveCountWidget : public RectComponent {
public:
    void Show(int moveCount);

    // So many were bought: they fly into the counter.
    Task<> AddMoves(int moveCount);
    // What is left turns into money, which flies to its counter. It is done on arrival.
    Task<> ConvertToMoney(int moveCount, int money, const Transform& target);

private:
    void Awake() override;
    void OnMoveSpent(const MoveSpentSignal& signal);
    void OnMovesAreInfinite();

    AudioManager& _audioManager = inject;
    SignalBus& _bus = inject;

    Label& _count = field("count");
    Object& _infiniteSign = field("infiniteSign");
    RectTransform& _boughtMoves = field("boughtMoves");
    // It lies over the rest of the screen.
    RectTransform& _money = field("money");
    Label& _moneyText = field("moneyText");
    Color _fewMovesColor = field("fewMovesColor", White);

    int _moveCount = 0;
    bool _isInfinite = false;
};

} // namespace game
