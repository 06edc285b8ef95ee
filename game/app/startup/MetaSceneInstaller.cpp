#include "app/startup/MetaSceneController.h"
#include "engine/Template.h"

namespace game {

class MetaSceneInstaller : public Installer {
public:
    void Install(Container& container) override { container.Add<MetaSceneController, BaseSceneController>(); }
};

REGISTER_COMPONENT(MetaSceneInstaller, Installer);

} // namespace game
