/*
 * Flips its state on a click and shows a mark for it; SetOn tells listeners, but only of a real
 * change.
 */
#include "engine/ui/Toggle.h"

namespace engine {

REGISTER_COMPONENT(Toggle, Button);

void Toggle::Awake()
{
    Button::Awake();
    ShowOn(_isOn);
}

void Toggle::SetOn(bool isOn)
{
    if (isOn == _isOn)
        return;
    // Comes first, so that listeners find the new state in IsOn.
    ShowOn(isOn);
    Changed.Tell(isOn);
}

void Toggle::ShowOn(bool isOn)
{
    _isOn = isOn;
    if (_onMark != nullptr)
        _onMark->SetActive(isOn);
    if (_offMark != nullptr)
        _offMark->SetActive(!isOn);
}

} // namespace engine
