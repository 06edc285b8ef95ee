#include "economy/rewards/RewardDistributeSystem.h"
#include "economy/rewards/RewardStage.h"
#include "economy/rewards/RewardTooltipManager.h"
#include "economy/rewards/RewardVisualIcons.h"
#include "economy/rewards/RewardVisualLoader.h"
#include "ui/effects/UIEffectLoader.h"

namespace game {

REGISTER_COMPONENT(RewardStage);

// Adds the services that show rewards to the common scene. The map and the levels share them.
class RewardInstaller : public Installer {
public:
    void Install(Container& container) override
    {
        container.AddExisting(_icons);
        container.AddExisting(_stage);
        container.Add<RewardDistributeSystem>();
        container.Add<RewardTooltipManager>();
        container.Add<RewardVisualLoader>();
        container.Add<UIEffectLoader>();
    }

private:
    RewardVisualIcons& _icons = field("icons");
    RewardStage& _stage = field("stage");
};

REGISTER_COMPONENT(RewardInstaller, Installer);

} // namespace game
