#pragma once

#include "engine/ui/Button.h"

namespace engine {

// A button that stays on or off.
class Toggle : public Button {
public:
    Listeners<bool> Changed;

    bool IsOn() const { return _isOn; }
    void SetOn(bool isOn);
    // Switches the toggle without calling listeners.
    void ShowOn(bool isOn);

private:
    void Awake() override;
    void OnClick() override { SetOn(!_isOn); }

    bool _isOn = field("on", false);
    Object* _onMark = field("onMark");
    Object* _offMark = field("offMark");
};

} // namespace engine
