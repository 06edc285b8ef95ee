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
// becomes one. It yields to the finger even while it can't be clicked, so that it never feels broken.
class Button : public RectComponent,
               public IPointerDown,
               public IPointerUp,
               public IPointerExit,
               public IPointerClick {
public:
    Listeners<> Clicked;

    // Whether it can be clicked. In a group that isn't interactable it does nothing at all.
    bool IsInteractable() const { return _isInteractable; }
    void SetInteractable(bool isInteractable);

    // As if the player had clicked it.
    void Click();
    // Looks as if a finger lay on it, without a sound. For one that can't be used before something is done.
    void ShowPressed();
    void ShowReleased();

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
    void Play(const std::string& sound) const;
    void SpringTo(float squeeze, Seconds duration, Ease ease);
    void ShowInteractable();

    IButtonSounds* _sounds = inject;

    bool _isInteractable = field("interactable", true);
    BoundMethod _onClick = field("onClick", BoundMethod());
    // Heard when the button is clicked, and when the finger comes and goes.
    KeyOf<Sound> _sound = field("sound", "");
    KeyOf<Sound> _pressSound = field("pressSound", "");
    KeyOf<Sound> _releaseSound = field("releaseSound", "");
    // The part that yields to the finger, if not the whole button.
    RectTransform* _face = field("face");
    float _pressedScale = field("pressedScale", 0.92f);
    // It loses its colours while it isn't interactable.
    bool _greysOut = field("greysOut", false);

    bool _isPressed = false;
};

} // namespace engine
