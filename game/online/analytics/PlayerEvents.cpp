/*
 * Reports what happens outside the levels and live events: spending and purchases, gifts, map
 * progress, settings, support, admin commands and starts from notifications. Most handlers copy a
 * signal's fields straight into one event. Successful and failed purchases share PurchaseJson(),
 * so that their parameters stay the same, and rewards are split by GetJson() into ordinary and
 * unlimited ones.
 */
#include "economy/ChefsJourneyManager.h"
#include "economy/InventorySignals.h"
#include "economy/RewardManager.h"
#include "economy/shop/ShopSignals.h"
#include "meta/map/episodes/EpisodeProgress.h"
#include "meta/map/tour/CityTourManager.h"
#include "online/OnlineSignals.h"
#include "online/ServerCatalog.h"
#include "online/analytics/AnalyticsEventReporter.h"
#include "online/notifications/NotificationSignals.h"
#include "ui/settings/SettingsToggleWidget.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace game {

namespace {

// The caller chooses the name of the one entry that differs: "transaction_id" after a success,
// "fail_reason" after a failure. A field added here appears in both events.
Json PurchaseJson(const AnalyticsPurchase& purchase, const char* resultName, const std::string& result)
{
    // The price is sent as text, unlike the amounts, so whoever reads the reports has to parse it
    // before calculating with it.
    return {
        {"package_id",                  purchase.ProductData.SkuId        },
        {"trigger",                     purchase.Trigger                  },
        {"price",                       fmt::to_string(purchase.Price)    },
        {"currency",                    purchase.Currency                 },
        {"time_spent",                  purchase.TimeSpent                },
        {resultName,                    result                            },
        {"package_coin_amount",         purchase.PackageCoinAmount        },
        {"package_energy_amount",       purchase.PackageEnergyAmount      },
        {"package_inventory_unlimited", purchase.PackageInventoryUnlimited},
        {"package_inventory",           purchase.PackageInventory         },
        {"package_name",                purchase.PackageName              }
    };
}

} // namespace

void AnalyticsEventReporter::Report(const AnalyticsCoinSpendSignal& signal)
{
    // The level's id is sent with the spending too, which allows it to be related to the player's
    // progress.
    SendEvent("CoinSpend", {
                               {"level_id",          GetLevelId()   },
                               {"item_name",         signal.ItemName},
                               {"spend_coin_amount", signal.Amount  }
    });
}

void AnalyticsEventReporter::Report(const AnalyticsGiftClaimSignal& signal)
{
    // Both parts come from a single call, so an ordinary reward and an unlimited one from the same
    // gift end up in the same event.
    const auto [gift, unlimited] = GetJson(signal.Rewards);
    SendEvent("GiftClaim",
              {
                  {"gift",           gift           },
                  {"gift_unlimited", unlimited      },
                  {"gift_type",      signal.GiftType}
    });
}

void AnalyticsEventReporter::Report(const ChefsJourneyRankUpSignal&)
{
    SendEvent("ChefsJourneyRankUp", {});
}

void AnalyticsEventReporter::Report(const AnalyticsPurchaseSuccessSignal& signal)
{
    // The signal is passed as the AnalyticsPurchase that PurchaseJson() expects. Only the
    // transaction's id has to be handed over separately.
    SendEvent("PurchaseSuccess", PurchaseJson(signal, "transaction_id", signal.TransactionId));
}

void AnalyticsEventReporter::Report(const AnalyticsPurchaseFailSignal& signal)
{
    // Has the same parameters as a success, but with the reason in place of the transaction's id,
    // so the two events can be compared by package, price or trigger.
    SendEvent("PurchaseFail", PurchaseJson(signal, "fail_reason", signal.FailReason));
}

void AnalyticsEventReporter::Report(const AnalyticsShopSignal& signal)
{
    SendEvent("Shop", {
                          {"time_spent",  signal.TimeSpent },
                          {"trigger",     signal.Trigger   },
                          {"more_offers", signal.MoreOffers}
    });
}

void AnalyticsEventReporter::Report(const AnalyticsTileUnlockSignal& signal)
{
    const auto [gift, unlimited] = GetJson(signal.Rewards);
    // The location is converted to text, because the event holds it as a single value.
    SendEvent("TileUnlock", {
                                {"tile_id",        signal.TileId                 },
                                {"gift",           gift                          },
                                {"gift_unlimited", unlimited                     },
                                {"tier",           signal.Tier                   },
                                {"tile_location",  signal.TileLocation.ToString()},
                                {"cost",           signal.Cost                   }
    });
}

void AnalyticsEventReporter::Report(const AnalyticsEpisodeCompleteSignal& signal)
{
    // The list of active live events is dumped to text, as the goals in the level events are, so
    // that it fills one parameter.
    SendEvent("EpisodeComplete", {
                                     {"active_liveops",   Json(signal.ActiveLiveOps).dump()},
                                     {"complete_episode", signal.CompletedEpisode          }
    });
}

void AnalyticsEventReporter::Report(const AnalyticsCityTourOpenSignal&)
{
    SendEvent("CityTourOpen", {});
}

void AnalyticsEventReporter::Report(const AnalyticsSettingsSignal& signal)
{
    // "settings_place" is a boolean and not a name: true if the settings were opened from
    // gameplay, false for any other origin. A new origin would be reported as false as well.
    SendEvent("Settings", {
                              {"music",          signal.Music                                       },
                              {"sfx",            signal.SFX                                         },
                              {"action",         signal.Action                                      },
                              {"settings_place", signal.TriggerFrom == TriggerFrom::GameplaySettings}
    });
}

void AnalyticsEventReporter::Report(const AnalyticsSupportSignal&)
{
    SendEvent("Support", {});
}

void AnalyticsEventReporter::Report(const AnalyticsRefreshProgressSignal& signal)
{
    // Empty if the reason has no name of its own. The reason is then sent as it came, so new ones
    // still show up in the reports.
    const std::string_view name = ServerStatusCodeHandler::FindRefreshName(signal.Reason);
    SendEvent("RefreshProgress", {
                                     {"reason", name.empty() ? signal.Reason : name}
    });
}

void AnalyticsEventReporter::Report(const AnalyticsAdminCommandSignal& signal)
{
    // The command and its value are sent as two parameters, so uses of one command can be counted
    // whatever the value was.
    SendEvent("AdminCommand", {
                                  {"command", signal.AdminCommand},
                                  {"value",   signal.Value       }
    });
}

void AnalyticsEventReporter::Report(const AnalyticsOpenFromNotificationSignal& signal)
{
    // Carries only the notification's identifier, which tells the notifications apart.
    SendEvent("OpenFromNotification", {
                                          {"identifier", signal.Identifier}
    });
}

} // namespace game
