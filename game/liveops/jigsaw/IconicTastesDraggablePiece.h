#pragma once

#include "engine/container/Listeners.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// A piece of the jigsaw. It follows the finger that drags it. When it is dropped, the popup decides where it
// comes to lie.
class IconicTastesDraggablePiece : public RectComponent, public IBeginDrag, public IDrag, public IEndDrag {
public:
    Listeners<IconicTastesDraggablePiece&> DragStarted;
    // Forced: the player picked up another piece. Free: he let go of this one.
    enum class Drop { Forced, Free };
    Listeners<IconicTastesDraggablePiece&, Drop> Dropped;

    void Init(int index, const Sprite* picture, float side);
    int PieceIndex() const { return _index; }

    enum class Fit { Wrong, Correct };
    // Puts the piece at `place` in its parent's space. With Fit::Correct it can't be picked up again.
    void LieAt(Vec2 place, Fit fit);
    // The same with an animation: the piece snaps in.
    void SetAsPlaced(Vec2 place, Fit fit);

    // The piece appears at the bag and follows the finger that has pressed it as soon as that moves.
    void StartDraggingWithEvent(const Vec3& bag, PointerEvent& event);
    // LetGo() ends the drag without telling Dropped. CancelDrag() also tells Dropped, with Drop::Forced.
    void LetGo();
    void CancelDrag();

    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;

private:
    void Follow(PointerEvent& event, Vec2 offset);
    void SetAsPicked();
    void ShowFit(Fit fit);

    // As large as the cell; the piece's tabs stick out.
    Image& _touchArea = field("touchArea");
    Image& _piece = field("piece");
    // Is seen while the piece doesn't lie in its place.
    Image& _shadow = field("shadow");
    Color _incorrectTintColor = field("incorrectTint", Color{0.82f, 0.78f, 0.92f});

    int _index = 0;
    // Empty while nobody drags it.
    Handle<PointerEvent> _finger;
    // From the piece to the finger.
    Vec2 _offset{0};
};

} // namespace game
