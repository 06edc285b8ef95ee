/*
 * Lets a jigsaw piece follow one finger and shows whether it is held, lies wrong or fits.
 * OnBeginDrag() and StartDraggingWithEvent() start a drag through Follow(); OnEndDrag() and
 * CancelDrag() finish it and tell Dropped, whose listener then places the piece. _finger is set
 * only during a drag.
 */
#include "liveops/jigsaw/IconicTastesDraggablePiece.h"

#include "engine/scene/Object.h"
#include "engine/ui/Image.h"

namespace game {

REGISTER_COMPONENT(IconicTastesDraggablePiece);

namespace {

constexpr float PickedScale = 1.2f;
constexpr Seconds Snapping = 60ms;
// Shadow offsets: a picked piece is further up.
constexpr Vec2 ShadowWhenLying(6, -10), ShadowWhenPicked(20, -34);

} // namespace

void IconicTastesDraggablePiece::Init(int index, const Sprite* picture, float side)
{
    _index = index;
    _piece.SetSprite(picture);
    _shadow.SetSprite(picture);
    Rectangle().SetSize(Vec2(side));
}

void IconicTastesDraggablePiece::ShowFit(Fit fit)
{
    const bool isWrong = fit == Fit::Wrong;
    // A piece that fits takes no more touches, which is what fixes it in its place.
    _touchArea.SetTouchTarget(isWrong);
    _piece.SetTint(isWrong ? _incorrectTintColor : White);
    _shadow.object().SetActive(isWrong);
    _shadow.Rectangle().SetAnchoredPosition(ShadowWhenLying);
}

void IconicTastesDraggablePiece::LieAt(Vec2 place, Fit fit)
{
    // A snap that is still running would otherwise pull the piece away from its new place.
    Tween::Kill(&transform());
    transform().SetLocalPosition(Vec3(place, 0));
    transform().SetLocalScale(1);
    ShowFit(fit);
}

void IconicTastesDraggablePiece::SetAsPlaced(Vec2 place, Fit fit)
{
    ShowFit(fit);
    Tween::Kill(&transform());
    transform().SetLocalScale(1);
    Tween snap = transform().LocalMoveTo(Vec3(place, 0), Snapping);
    // Then the piece goes below all pieces that can still be picked up.
    if (fit == Fit::Correct)
        snap.OnComplete([this] { transform().SetSiblingIndex(0); });
}

void IconicTastesDraggablePiece::SetAsPicked()
{
    ShowFit(Fit::Wrong);
    // ShowFit() has just tinted the piece as wrong, but a held piece keeps its own colours.
    _piece.SetTint(White);
    _shadow.Rectangle().SetAnchoredPosition(ShadowWhenPicked);
    Tween::Kill(&transform());
    transform().SetSiblingIndex(transform().Parent()->ChildCount());
    transform().ScaleTo(PickedScale, 0.1s);
}

void IconicTastesDraggablePiece::StartDraggingWithEvent(const Vec3& bag, PointerEvent& event)
{
    object().SetActive(true);
    transform().SetPosition(bag);
    transform().SetLocalScale(1);
    // The finger pressed the bag and not this piece, so its event is redirected by hand.
    event.DragTarget = object();
    event.IsDragging = true;
    Follow(event, Vec2(0));
}

void IconicTastesDraggablePiece::Follow(PointerEvent& event, Vec2 offset)
{
    // Another finger may have it.
    LetGo();
    _finger = event;
    _offset = offset;
    SetAsPicked();
    DragStarted.Tell(*this);
}

void IconicTastesDraggablePiece::LetGo()
{
    if (!_finger)
        return;
    _finger->DragTarget = {};
    _finger->IsDragging = false;
    _finger = {};
}

void IconicTastesDraggablePiece::CancelDrag()
{
    if (!_finger)
        return;
    LetGo();
    Dropped.Tell(*this, Drop::Forced);
}

void IconicTastesDraggablePiece::OnBeginDrag(PointerEvent& event)
{
    // The piece may have snapped in since the finger touched it.
    if (!_touchArea.IsTouchTarget())
        event.IsDragging = false;
    else
        Follow(event, event.PressPosition - Vec2(transform().Position()));
}

void IconicTastesDraggablePiece::OnDrag(PointerEvent& event)
{
    // A piece at 100 that is pressed at 110 has the offset 10, so a finger at 150 puts it at 140.
    // Moves of a finger that has lost the piece are ignored.
    if (_finger.Get() == &event)
        transform().SetPosition(Vec3(event.Position - _offset, 0));
}

void IconicTastesDraggablePiece::OnEndDrag(PointerEvent& event)
{
    if (_finger.Get() != &event)
        return;
    // Cleared before the listeners are told, so that a CancelDrag() from one of them doesn't tell
    // Dropped again.
    _finger = {};
    Dropped.Tell(*this, Drop::Free);
}

} // namespace game
