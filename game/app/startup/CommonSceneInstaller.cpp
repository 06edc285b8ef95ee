#include "app/persistence/ProgressWarnings.h"
#include "app/startup/CommonSceneController.h"
#include "app/util/FPSChecker.h"
#include "board/data/LevelDownloader.h"
#include "board/data/LevelLoader.h"
#include "board/items/LastPlayedLevelData.h"
#include "economy/EconomyServices.h"
#include "economy/shop/ShopServices.h"
#include "engine/SignalBus.h"
#include "engine/Template.h"
#include "level_scene/offer/EndGameOfferController.h"
#include "liveops/LiveopsServices.h"
#include "mechanics/ItemTemplates.h"
#include "meta/liveops/MetaRewardTracker.h"
#include "meta/prelevel/PreLevelInvitation.h"
#include "meta/prelevel/PreLevelSignals.h"
#include "meta/screens/MetaTutorialManager.h"
#include "online/OnlineServices.h"
#include "ui/audio/AudioManager.h"

namespace game {

class CommonSceneInstaller : public Installer {
public:
    void Install(Container& container) override
    {
        container.Add<CommonSceneController, BaseSceneController>();
        container.Signals().Declare<AnalyticsEgoSignal>();
        container.Signals().Declare<AnalyticsFPSSignal>();
        container.Add<FPSChecker>();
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
        container.Signals().Declare<AnalyticsBetChangeSignal>();
        container.Signals().Declare<AnalyticsLevelStartSignal>();
        container.Signals().Declare<AnalyticsOutOfEnergySignal>();
        container.Add<PreLevelInvitation>();
        container.Add<MetaRewardTracker>();
    }
};

REGISTER_COMPONENT(CommonSceneInstaller, Installer);

} // namespace game
