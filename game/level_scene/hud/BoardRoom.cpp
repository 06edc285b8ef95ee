#include "board/data/LevelPlacementData.h"
#include "engine/Hooks.h"
#include "engine/ui/RectTransform.h"
#include "level_scene/GameplayCameraManager.h"

#include <glm/geometric.hpp>

namespace game {

// What the panels leave of the screen. The board lies in its middle. It can't move while it is played, so
// when the screen changes, the view does.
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
