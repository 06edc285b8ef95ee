#include "board/data/LevelPlacementData.h"
#include "engine/ui/RectTransform.h"

namespace game {

// What the panels leave of the screen. The board lies in its middle.
class BoardRoom : public RectComponent {
private:
    void Awake() override { _gameplayAreaOffset.Value = Rectangle().WorldRect().Center(); }

    GameplayAreaOffset& _gameplayAreaOffset = inject;
};

REGISTER_COMPONENT(BoardRoom);

} // namespace game
