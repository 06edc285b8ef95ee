#include "engine/Template.h"
#include "level_scene/GameSceneController.h"

namespace game {

class GameSceneInstaller : public Installer {
public:
    void Install(Container& container) override { container.Add<GameSceneController, BaseSceneController>(); }
};

REGISTER_COMPONENT(GameSceneInstaller, Installer);

} // namespace game
