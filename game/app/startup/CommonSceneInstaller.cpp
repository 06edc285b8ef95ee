/*
 * Fills the container of the common scene with its controller and with the services that the map
 * and the levels share. The scenes opened below it get child containers, and a search there goes
 * on in the parents, so what is added here can be found from them too.
 */
#include "app/persistence/ProgressWarnings.h"
#include "app/startup/CommonSceneController.h"
#include "app/util/FPSChecker.h"
#include "board/data/LevelDownloader.h"
#include "board/data/LevelLoader.h"
#include "board/level/LastPlayedLevelData.h"
#include "economy/EconomyServices.h"
#include "economy/shop/ShopServices.h"
#include "engine/scene/Template.h"
#include "liveops/LiveopsServices.h"
#include "mechanics/ItemTemplates.h"
#include "meta/liveops/MetaRewardTracker.h"
#include "meta/prelevel/PreLevelInvitation.h"
#include "meta/screens/MetaTutorialManager.h"
#include "online/OnlineServices.h"
#include "online/analytics/AnalyticsServices.h"
#include "ui/audio/AudioManager.h"

namespace game {

class CommonSceneInstaller : public Installer {
public:
    void Install(Container& container) override
    {
        // Also added as BaseSceneController, because SceneLoader asks the scene's container for
        // that type without knowing the concrete controller.
        container.Add<CommonSceneController, BaseSceneController>();
        container.Add<FPSChecker>();
        // Works by itself: its Initialize subscribes it to the signals.
        container.Add<ProgressWarnings>();
        BindAudio(container);
        BindEconomy(container);
        BindLiveops(container);
        BindServer(container);
        BindShop(container);
        container.Add<LastPlayedLevelData>();
        container.Add<LevelLoader>();
        container.Add<LevelDownloader>();
        container.Add<MetaTutorialManager>();
        container.Add<ItemTemplates, IItemTemplates>();
        container.Add<PreLevelInvitation>();
        container.Add<MetaRewardTracker>();
        BindAnalytics(container);
    }
};

REGISTER_COMPONENT(CommonSceneInstaller, Installer);

} // namespace game
