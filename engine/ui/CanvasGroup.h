#pragma once

#include "engine/tweens/Tween.h"
#include "engine/ui/RectTransform.h"

namespace engine {

// Opacity and touch behaviour of a rectangle with all its children.
class CanvasGroup : public RectComponent {
public:
    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha) { _alpha = alpha; }
    // If false, controls don't react to touches, but still block them.
    bool IsInteractable() const { return _isInteractable; }
    void SetInteractable(bool isInteractable) { _isInteractable = isInteractable; }
    // If false, touches pass through to what lies behind.
    bool BlocksTouches() const { return _blocksTouches; }
    void SetBlocksTouches(bool blocks) { _blocksTouches = blocks; }

    Tween FadeTo(float alpha, Seconds duration, Ease ease = {});

    // Whether all groups on the rectangle and its parents are interactable.
    static bool IsInteractable(const RectTransform& rectangle);

private:
    void OnEnable() override;
    void OnDisable() override;

    float _alpha = field("alpha", 1.0f);
    bool _isInteractable = field("interactable", true);
    bool _blocksTouches = field("blocksTouches", true);
};

// Hides the parts of its children that stick out of its rectangle, also from touches.
class RectMask : public RectComponent {
private:
    void OnEnable() override;
    void OnDisable() override;
};

} // namespace engine
