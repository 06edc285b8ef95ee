/*
 * Keeps the total in step with the earned money and hands over to a meter during long chains. A
 * signal deep enough creates or updates _meter, and the first shallower one sends that meter off
 * to pay. Until its money arrives, _money is already up to date but the text still shows the old
 * total.
 */
#include "level_scene/hud/MoneyPanel.h"

#include "board/level/LevelSignals.h"
#include "board/level/MeritocracyData.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Template.h"
#include "engine/text/Label.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/ParticleGraphic.h"
#include "level_scene/hud/MoneyMeter.h"
#include "ui/audio/AudioManager.h"

#include <utility>

namespace game {

REGISTER_COMPONENT(MoneyPanel);

void MoneyPanel::Awake()
{
    _bus.Subscribe(this, &MoneyPanel::OnMoneyChanged);
}

Transform& MoneyPanel::IconTransform() const
{
    return _icon.transform();
}

void MoneyPanel::OnMoneyChanged(const MeritocracyStateChangedSignal& signal)
{
    _money = MeritocracyData::ToPoints(signal.Value);
    if (signal.Depth >= MoneyMeter::FirstStep) {
        if (_meter == nullptr)
            BeginChain();
        _meter->Show(signal.Depth, MeritocracyData::ToPoints(signal.CurrentDepthValue));
    } else if (_meter != nullptr) {
        Launch(EndChain());
    } else if (_payingMeter == nullptr) {
        // During a payout the text stays as it is, because EndChain() updates it on arrival.
        ShowMoney();
    }
}

void MoneyPanel::BeginChain()
{
    // Ends the payout of the last chain.
    if (_payingMeter != nullptr) {
        // A new chain can start before the last money has landed. Its meter is dropped and the
        // total catches up at once.
        std::exchange(_payingMeter, nullptr)->object().DestroyNow();
        ShowMoney();
    }
    _meter = &_meterTemplate.Make<MoneyMeter>(_container, &transform());
    FadeTotal(0.8f, 0.5f, 0s);
}

Task<> MoneyPanel::EndChain()
{
    // The meter changes its role before the first wait, so a signal that comes meanwhile finds
    // _meter empty and can begin a new chain with another meter.
    MoneyMeter& meter = *(_payingMeter = std::exchange(_meter, nullptr));
    co_await meter.Empty();
    // The total returns while the money flies, when the rest of the meter has faded.
    FadeTotal(1, 1, MoneyMeter::FadeDuration);
    co_await meter.PayTo(IconTransform());
    if (meter.Step() >= MoneyMeter::PotStep)
        _audioManager.PlayOnce("sfx_pot_hit_money");
    meter.object().Destroy();
    _payingMeter = nullptr;

    ShowMoney();
    PunchIcon();
}

void MoneyPanel::ShowMoney()
{
    _text.SetText(std::to_string(_money));
}

void MoneyPanel::FadeTotal(float scale, float alpha, Seconds delay)
{
    constexpr Seconds duration = 0.15s;
    // The delayed return from EndChain() may still be pending when a new chain dims the total.
    // Alpha and scale are tweened on different objects, so both need a Kill().
    Tween::Kill(&_total);
    Tween::Kill(&_total.transform());
    _total.FadeTo(alpha, duration, Ease::Linear).SetDelay(delay);
    _total.transform().ScaleTo(scale, duration, Ease::Linear).SetDelay(delay);
}

void MoneyPanel::PunchIcon()
{
    _sparks.Emit(10);
    Transform& icon = _icon.transform();
    icon.ScaleTo(1.3f, 0.1s, Ease::OutCirc).Then(icon.ScaleTo(1, 0.05s, Ease::OutCirc));
}

// Only the text counts up: with _money at 300, Add(50) runs from 300 to 350 and leaves _money at
// 300. The tween is returned so that the caller can wait for it.
Tween MoneyPanel::Add(int money)
{
    PunchIcon();
    return _text.Count(_money, _money + money, 0.2s);
}

} // namespace game
