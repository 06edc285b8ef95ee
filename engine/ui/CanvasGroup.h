#pragma once

#include "engine/Tween.h"
#include "engine/ui/RectTransform.h"

namespace engine {

// What the rectangles below one have in common.
class CanvasGroup : public RectComponent {
public:
    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha) { _alpha = alpha; }
    // Whether the controls react. They still stop touches then.
    bool IsInteractable() const { return _isInteractable; }
    void SetInteractable(bool isInteractable) { _isInteractable = isInteractable; }
    // Else touches go through to what lies behind.
    bool BlocksTouches() const { return _blocksTouches; }
    void SetBlocksTouches(bool blocks) { _blocksTouches = blocks; }

    Tween FadeTo(float alpha, Seconds duration, Ease ease = {});

    // Of all groups around it.
    static bool IsInteractable(const RectTransform& rectangle);

private:
    void OnEnable() override;
    void OnDisable() override;

    float _alpha = field("alpha", 1.0f);
    bool _isInteractable = field("interactable", true);
    bool _blocksTouches = field("blocksTouches", true);
};

// Hides what lies below its rectangle in the tree where it sticks out. Touches don't reach it there either.
class RectMask : public RectComponent {
private:
    void OnEnable() override;
    void OnDisable() override;
};

} // namespace engine
