/*
 * Moves a label along with the pointer and writes the cell under it, anew each frame.
 */
#include "app/util/InputHandler.h"
#include "board/data/LevelPlacementData.h"
#include "engine/container/Hooks.h"
#include "engine/graphics/Camera.h"
#include "engine/text/Label.h"

#include <fmt/format.h>

namespace game {

// Tells beside the finger which cell it touches, also outside the board.
class MousePositionDebugger : public RectComponent, public Tickable {
public:
    void Tick() override
    {
        const Vec2 position = InputHandler::RawInputPosition();
        // Without any input the label is only hidden; its text and place are still updated.
        _text.SetEnabled(!InputHandler::NoInputExists());
        // Cells lie in the world, so the camera converts the position first. The label itself is
        // placed by the unconverted one.
        const GridIndex cell =
            _levelPlacementData.GetGridIndexAtPosition(Vec2(Camera::Main()->ToWorld(position)));
        _text.SetText(fmt::format("({},{})", cell.X, cell.Y));
        Rectangle().SetPosition(Vec3(position, 0));
    }

private:
    LevelPlacementData& _levelPlacementData = inject;

    Label& _text = field("text");
};

REGISTER_COMPONENT(MousePositionDebugger);

} // namespace game
