#pragma once

#include "board/level/MeritocracyData.h"
#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

class NumberCounter;
class ProgressBar;

// Counts a long chain of matches: how long it is and what it brings. The money of a really long one needs a
// pot, which fills up and begins to burn in the end. Each chain gets a meter of its own.
class MoneyMeter : public RectComponent {
public:
    static constexpr int FirstStep = MeritocracyData::LongChain;
    static constexpr int PotStep = MeritocracyData::LongerChain;
    static constexpr int FireStep = MeritocracyData::LongestChain;

    void Show(int step, int money);
    int Step() const { return _step; }

    // Call these when the chain has ended: the bar runs empty, then the money flies to `target` and the rest
    // fades. Destroy the meter when the money has arrived.
    static constexpr Seconds FadeDuration = 0.15s;
    Task<> Empty();
    Task<> PayTo(const Transform& target);

private:
    void Awake() override;
    void FillPot();
    Task<> CatchFire();
    // Hides everything but the money.
    void LeaveMoneyAlone();

    CanvasGroup& _all = field("all");
    // Everything on the meter except the money.
    CanvasGroup& _body = field("body");
    NumberCounter& _counter = field("counter");
    ProgressBar& _bar = field("bar");
    RectTransform& _money = field("money");
    Label& _moneyText = field("moneyText");
    RectTransform& _pot = field("pot");
    Label& _potText = field("potText");
    Skeleton& _potDrawing = field("potDrawing");
    ParticleGraphic& _coins = field("coins");
    Object& _fire = field("fire");

    int _step = 0;
};

} // namespace game
