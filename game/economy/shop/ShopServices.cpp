#include "economy/shop/ShopServices.h"

#include "app/BuildData.h"
#include "economy/shop/IAPManager.h"
#include "economy/shop/IAPProductProvider.h"
#include "economy/shop/PracticeStore.h"
#include "economy/shop/PurchaseReporter.h"
#include "economy/shop/ShopSignals.h"
#include "engine/container/SignalBus.h"

namespace game {

void BindShop(Container& scene)
{
    SignalBus& bus = scene.Signals();
    bus.Declare<AnalyticsPurchaseFailSignal, AnalyticsPurchaseSuccessSignal, AnalyticsShopSignal>();

    scene.Add<IAPSerializer>();
    scene.Add<IAPProductProvider>();
    scene.Add<PurchaseReporter>();
    // A build for a platform with a store adds that store here instead.
    if (scene.Get<BuildData>().HasPracticeStore)
        scene.Add<PracticeStore, Store>();
    scene.Add<IAPManager>();
}

} // namespace game
