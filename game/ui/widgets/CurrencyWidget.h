#pragma once

#include "engine/tweens/Tween.h"
#include "engine/ui/RectTransform.h"

#include <any>
#include <functional>
#include <string>

namespace game {

using namespace engine;

class AudioManager;
class PopupManager;

// Counts what the player sees of something: coins, money, energy, XP. What is won flies to its icon and is
// counted when it arrives. A touch opens the popup that tells more, where the template names one.
class CurrencyWidget : public RectComponent {
public:
    Image& Icon() const { return _icon; }
    // Lifts the icon over all else on the screen while something flies to it, but not over a popup that opens
    // later.
    void LiftIcon();
    void LowerIcon();

    // Lets the icon swing because something has arrived. Does nothing while it still swings from the last
    // time.
    Tween AnimateCurrencyGain(float power, Seconds duration);
    void PlayHitSound();

    // Whether a touch opens the popup. If not, the plus is hidden.
    void SetButtonInteractable(bool isInteractable);
    // Called before the popup opens.
    void SetOnClickAction(std::function<void()> action) { _onClick = std::move(action); }

protected:
    // Overriding functions call this one.
    void Awake() override;

    // The data for the popup.
    virtual std::any PopupData() const { return {}; }

    Button& _button = field("button");

private:
    void OnClicked();

    AudioManager& _audioManager = inject;
    PopupManager& _popupManager = inject;

    Image& _icon = field("icon");
    Canvas& _iconCanvas = field("iconCanvas");
    Object* _plus = field("plus");
    ParticleGraphic* _gainEffect = field("gainEffect");
    KeyOf<Sound> _hitSound = field("hitSound", "");
    std::string _popup = field("popup", std::string());

    std::function<void()> _onClick;
};

} // namespace game
