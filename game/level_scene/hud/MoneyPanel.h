#pragma once

#include "engine/tasks/Task.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

class AudioManager;
class MoneyMeter;
struct MeritocracyStateChangedSignal;

// The money that the player has earned in the level. While a long chain of matches runs, the meter that
// counts it takes its place.
class MoneyPanel : public RectComponent {
public:
    // Where flying money arrives.
    Transform& IconTransform() const;
    // Counts up by money that the remaining moves have brought.
    Tween Add(int money);
    // Whether a chain's money is still on its way to the total.
    bool IsInTransition() const { return _payingMeter != nullptr; }

private:
    void Awake() override;
    void OnMoneyChanged(const MeritocracyStateChangedSignal& signal);
    void BeginChain();
    Task<> EndChain();
    void ShowMoney();
    void FadeTotal(float scale, float alpha, Seconds delay);
    void PunchIcon();

    AudioManager& _audioManager = inject;
    Container& _container = inject;
    SignalBus& _bus = inject;

    CanvasGroup& _total = field("total");
    Label& _text = field("text");
    Image& _icon = field("icon");
    ParticleGraphic& _sparks = field("sparks");
    const Template& _meterTemplate = field("meter");

    int _money = 0;
    // _meter counts the running chain. _payingMeter is that of the last chain until its money has arrived.
    MoneyMeter* _meter = nullptr;
    MoneyMeter* _payingMeter = nullptr;
};

} // namespace game
