/*
 * Shows a bet's ribbon as locked, waiting or chosen, and plays the effects when its lock goes.
 * Unlock changes the state only after its delay, and only if no call of Show has done so
 * meanwhile.
 */
#include "meta/prelevel/PreLevelBetRibbonWidget.h"

#include "engine/Frame.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/ParticleGraphic.h"

namespace game {

REGISTER_COMPONENT(PreLevelBetRibbonWidget);

void PreLevelBetRibbonWidget::Show(State state)
{
    _state = state;
    const bool isChosen = state == State::Chosen;
    _lock.SetActive(state == State::Locked);
    _face.SetSprite(isChosen ? &_chosenFace : &_waitingFace);
    _face.SetGlow({.Saturation = state == State::Locked ? 0.35f : 1.0f});
    _text.SetActive(state != State::Locked);
    // Ends a resize that is still running, or two would pull at the size.
    Tween::Kill(&Rectangle());
    Rectangle().SizeDeltaTo(isChosen ? _chosenSize : _waitingSize, 0.15s, Ease::OutBack());
}

Task<> PreLevelBetRibbonWidget::Shine()
{
    co_await Delay(0.75s);
    _shineEffect.Play();
}

Task<> PreLevelBetRibbonWidget::Unlock()
{
    // Runs beside the delay below: the shine starts at 0.75s, just after the lock has gone at
    // 0.65s.
    Launch(Shine());
    _unlockEffect.Play();
    co_await Delay(0.65s);
    // The player may have chosen the bet while the lock was still there.
    if (_state == State::Locked)
        Show(State::Waiting);
}

void PreLevelBetRibbonWidget::SetLifted(bool isLifted)
{
    _canvas.SetOverridesSorting(isLifted);
}

} // namespace game
