#pragma once

#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

class AudioManager;
class LevelStatusData;
struct MoveCountChangedSignal;

// The moves that are left.
class MoveCountWidget : public RectComponent {
public:
    // Shows how bought moves fly into the counter. The caller adds them to LevelStatusData afterwards.
    Task<> AddMoves(int moveCount);
    // Shows how the remaining moves turn into money, which flies to `target`. Ends on arrival.
    Task<> ConvertToMoney(int moveCount, int money, const Transform& target);

private:
    void Awake() override;
    void OnMoveCountChanged(const MoveCountChangedSignal& signal);
    void Show(int moveCount);
    // The counter trembles while it runs down.
    Task<> Shake();

    AudioManager& _audioManager = inject;
    LevelStatusData& _levelStatus = inject;
    SignalBus& _bus = inject;

    Label& _count = field("count");
    Object& _infiniteSign = field("infiniteSign");
    RectTransform& _boughtMoves = field("boughtMoves");
    // Drawn over the rest of the screen.
    RectTransform& _money = field("money");
    Label& _moneyText = field("moneyText");
};

} // namespace game
