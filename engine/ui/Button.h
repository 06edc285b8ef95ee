#pragma once

#include "engine/container/Listeners.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"

#include <string>

namespace engine {

// Plays the sounds of all buttons. The game binds an implementation as a service; without one, buttons are
// silent.
class IButtonSounds {
public:
    virtual void PlayButtonSound(const std::string& sound) = 0;

protected:
    ~IButtonSounds() = default;
};

// Touches reach a button through its graphics that are touch targets; if there is none, the first graphic
// becomes one. The button shrinks under the finger even while it isn't interactable.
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

    // Acts like a click by the player.
    void Click();
    // Shows the button as if a finger were on it, without a sound. For buttons that have to wait for
    // something.
    void ShowPressed();
    void ShowReleased();

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;

protected:
    void Awake() override;
    void OnDisable() override;

    // Called before the listeners of Clicked.
    virtual void OnClick() {}

private:
    RectTransform& Face() const { return _face != nullptr ? *_face : Rectangle(); }
    void Play(const std::string& sound) const;
    void ShowGlow();

    IButtonSounds* _sounds = inject;

    bool _isInteractable = field("interactable", true);
    BoundMethod _onClick = field("onClick", BoundMethod());
    // Heard when the button is clicked, and when the finger comes and goes.
    KeyOf<Sound> _sound = field("sound", "");
    KeyOf<Sound> _pressSound = field("pressSound", "");
    KeyOf<Sound> _releaseSound = field("releaseSound", "");
    // The part that shrinks under the finger, if not the whole button.
    RectTransform* _face = field("face");
    float _pressedScale = field("pressedScale", 0.92f);
    // The brightness of the button's pictures while it is pressed.
    float _pressedBrightness = field("pressedBrightness", 1.0f);
    // Whether it turns grey while not interactable.
    bool _greysOut = field("greysOut", false);

    bool _isPressed = false;
    bool _looksPressed = false;
};

} // namespace engine
