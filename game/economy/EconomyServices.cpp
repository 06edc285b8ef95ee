/*
 * Sets up the economy part of a scene's container: first the signals that can pass over its bus,
 * then the services. The services find each other through `inject` members, so their constructors
 * need no arguments here.
 */
#include "economy/EconomyServices.h"

#include "boosters/BoosterSignals.h"
#include "economy/BetController.h"
#include "economy/BoosterPrices.h"
#include "economy/ChefsJourneyManager.h"
#include "economy/CommonModel.h"
#include "economy/FeatureManager.h"
#include "economy/Freebies.h"
#include "economy/GameDemoModel.h"
#include "economy/GameStateImporter.h"
#include "economy/InventorySignals.h"
#include "economy/InventoryVersion.h"
#include "economy/LevelStartData.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/RewardManager.h"
#include "economy/WinStreakController.h"
#include "economy/shop/PurchaseLedger.h"
#include "engine/container/SignalBus.h"

namespace game {

void BindEconomy(Container& scene)
{
    // A new economy signal has to be added to this list. ChefsJourneyManager, for example, fires
    // the three ChefsJourney signals and subscribes to XPChangedSignal.
    SignalBus& bus = scene.Signals();
    bus.Declare<AnalyticsBoosterUseSignal, AnalyticsCoinSpendSignal, AnalyticsGiftClaimSignal,
                AnimateEnergyGainSignal, BoosterChangedSignal, ChefsJourneyMilestoneReachedSignal,
                ChefsJourneyRankUpClaimedSignal, ChefsJourneyRankUpSignal, CoinChangedSignal,
                EnergyChangedSignal, EnergyRefillTimeUpdatedSignal, MoneyChangedSignal,
                MoneyMultiplierActivatedSignal, MoneyMultiplierDeactivatedSignal, MoneyMultiplierTimeUpdate,
                PreLevelBoosterChangedSignal, PreLevelBoosterLimitedTimeDeactivatedSignal,
                PreLevelBoosterRemainingLimitedTimeUpdatedSignal, XPChangedSignal>();

    // Initialized first, since the Initialize() of other services may ask it for amounts.
    scene.Add<PlayerInventoryModel>({-10});
    scene.Add<BetController>();
    scene.Add<BoosterPrices>();
    // Not an Initializable. PlayerInventoryModel calls its Initialize() once the XP are read, so
    // the ranks don't depend on the order of this list.
    scene.Add<ChefsJourneyManager>();
    scene.Add<CommonModel>();
    scene.Add<FeatureManager>();
    scene.Add<Freebies>();
    // CommonModel asks it for IsDemo and then ignores new levels.
    scene.Add<GameDemoModel>();
    scene.Add<GameStateImporter>();
    // Raised by each CountableInventoryItem when an amount is saved, except for refills.
    scene.Add<InventoryVersion>();
    scene.Add<LevelStartData>();
    scene.Add<PurchaseLedger>();
    scene.Add<RewardManager>();
    scene.Add<WinStreakController>();
}

} // namespace game
