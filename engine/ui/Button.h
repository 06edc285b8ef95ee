#pragma once

#include "engine/Listeners.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"

#include <string>

namespace engine {

// Plays what buttons are to sound like. Whoever has it binds it as a service.
class IButtonSounds {
public:
    virtual void PlayButtonSound(const std::string& sound) = 0;

protected:
    ~IButtonSounds() = default;
};

// Something to press. Fingers find it by the pictures on it that are touch targets; where none is, the first
// becomes one.
class Button : public RectComponent,
               public IPointerDown,
               public IPointerUp,
               public IPointerExit,
               public IPointerClick {
public:
    Listeners<> Clicked;

    // Its own flag. It also does nothing while a group around it isn't interactable.
    bool IsInteractable() const { return _isInteractable; }
    void SetInteractable(bool isInteractable);

    // As if the player had clicked it.
    void Click();

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;

protected:
    void Awake() override;
    void OnDisable() override;

    // Before the listeners hear of it.
    virtual void OnClick() {}

private:
    RectTransform& Face() const { return _face != nullptr ? *_face : Rectangle(); }
    void SpringTo(float squeeze, Seconds duration, Ease ease);
    void ShowInteractable();

    IButtonSounds* _sounds = inject;

    bool _isInteractable = field("interactable", true);
    BoundMethod _onClick = field("onClick", BoundMethod());
    std::string _sound = field("sound", std::string());
    // What yields to the finger, if not all of it.
    RectTransform* _face = field("face");
    float _pressedScale = field("pressedScale", 0.92f);
    // Its pictures lose their colours while it isn't interactable.
    bool _greysOut = field("greysOut", false);

    bool _isPressed = false;
};

} // namespace engine
