#include "board/data/LevelPlacementData.h"
#include "engine/container/Hooks.h"
#include "engine/ui/RectTransform.h"
#include "level_scene/GameplayCameraManager.h"

#include <glm/geometric.hpp>

namespace game {

// The area that the panels leave free, with the board in its middle. The board can't move during play, so the
// camera moves when the screen changes.
class BoardRoom : public RectComponent, public Tickable {
public:
    void Tick() override
    {
        const Vec2 distance = _gameplayAreaOffset.Value - Rectangle().WorldRect().Center();
        if (_cameraManager == nullptr || glm::length(distance) < 0.001f)
            return;
        Transform& view = _cameraManager->transform();
        view.SetPosition(view.Position() + Vec3(distance, 0));
    }

private:
    void Awake() override { _gameplayAreaOffset.Value = Rectangle().WorldRect().Center(); }

    GameplayAreaOffset& _gameplayAreaOffset = inject;
    GameplayCameraManager* _cameraManager = inject;
};

REGISTER_COMPONENT(BoardRoom);

} // namespace game
