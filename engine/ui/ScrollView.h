#pragma once

#include "engine/container/Listeners.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"

namespace engine {

// Moves its content below a finger. The content glides on when it is let go, and springs back where it was
// pulled beyond its ends. The view needs a picture that touches hit, and a RectMask to hide the rest.
class ScrollView : public RectComponent,
                   public Tickable,
                   public IPotentialDrag,
                   public IBeginDrag,
                   public IDrag,
                   public IEndDrag {
public:
    // Called in each frame in which the content has moved, with the normalized position.
    Listeners<Vec2> Scrolled;
    // Called when the player begins to move the content, with a finger or the mouse wheel.
    Listeners<> DragBegun;

    // 0 is the left or lower end of the content, 1 the right or upper one. The value is outside this range
    // while the content is pulled beyond its ends.
    Vec2 NormalizedPosition() const;
    void SetNormalizedPosition(Vec2 position);

    void SetVertical(bool isVertical) { _isVertical = isVertical; }

    // Notches of the mouse wheel; positive ones scroll up.
    void FollowWheel(float notches);

    RectTransform& Content() const { return _content; }
    void StopMoving() { _velocity = Vec2(0); }

    void OnPotentialDrag(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;

    void Tick() override;

private:
    void Start() override;
    void OnDisable() override;

    // How far the view's lower left corner is from the content's, and how far it may be.
    Vec2 Offset() const;
    void SetOffset(Vec2 offset);
    Rect Range() const;
    Vec2 MostStretch() const;

    // The list in which this one lies, or null.
    ScrollView* FindOuter() const;
    void Glide(float seconds);

    RectTransform& _content = field("content");
    bool _isHorizontal = field("horizontal", false);
    bool _isVertical = field("vertical", true);
    // How far the content can be pulled beyond its ends, as a part of the distance that can be scrolled. 0
    // allows the length of the view.
    float _mostStretch = field("mostStretch", 0.0f);

    bool _isDragged = false;
    Vec2 _finger{0};
    // The offset to which the finger has pulled, before the ends hold the content back.
    Vec2 _pulledOffset{0};
    // Whether it glides or springs back. At rest it stays within its ends, even if these change.
    bool _isMoving = false;
    Vec2 _velocity{0};
    // After a turn of the mouse wheel it comes to rest sooner.
    bool _isWheeled = false;
    Vec2 _lastOffset{0};
    Vec2 _toldPosition{0};
};

} // namespace engine
