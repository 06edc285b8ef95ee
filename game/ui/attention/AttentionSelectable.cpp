/*
 * Switches a component's buttons when a signal names its type or all types.
 */
#include "ui/attention/AttentionSelectable.h"

#include "engine/container/SignalBus.h"
#include "engine/ui/Button.h"

namespace game {

REGISTER_COMPONENT(AttentionSelectable);

void AttentionSelectable::Start()
{
    _bus.Subscribe(this, &AttentionSelectable::OnToggleInteractable);
}

void AttentionSelectable::OnToggleInteractable(const ToggleInteractableSignal& signal)
{
    // A component whose own type is All answers only to signals for All.
    if (signal.Target != AttentionSelectables::All && signal.Target != _type)
        return;
    for (Button* target : _targets)
        target->SetInteractable(signal.IsActive);
}

} // namespace game
