/*
 * Collects the player's state, from boosters and money to the connection and the build, as values
 * that accompany an event. AppendCommonData calls the getters and merges their results into the
 * event's own JSON. Some getters dump an object to a string, because AnalyticsEventReporter passes
 * on only plain values and has no conversion for nested objects. The values are read anew at each
 * call, so they show the state at the time of the report.
 */
#include "online/analytics/AnalyticsBase.h"

#include "app/BuildData.h"
#include "board/data/ItemId.h"
#include "board/data/LevelLoader.h"
#include "economy/CommonModel.h"
#include "economy/Freebies.h"
#include "economy/InGameBoosters.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/shop/IAPProductProvider.h"
#include "online/InternetConnectivity.h"
#include "online/ServerManager.h"
#include "online/ServerPlayerModel.h"
#include "online/analytics/BoosterAnalyticsName.h"
#include "online/notifications/NotificationManager.h"

#include <array>
#include <nlohmann/json.hpp>

namespace game {

namespace {

// Reports leave out the helibomb.
constexpr std::array preLevelBoosters{ItemId::Rocket, ItemId::TNT, ItemId::Discoball};

// Reported as the server's time until the server has told one.
constexpr Date never = std::chrono::sys_days(std::chrono::year(1) / 1 / 1);

} // namespace

void AnalyticsBase::AppendCommonData(Json& event) const
{
    // The library turns a list into an object if each element is a pair that starts with a string.
    // The getters below rely on this too, so an element of another shape would make the whole an
    // array.
    const Json common{
        {"player_data",         GetPlayerData()                },
        {"inventory_boosters",  GetBoosters()                  },
        {"inventory_unlimited", GetUnlimitedBoosters()         },
        {"episode",             _commonModel.CurrentEpisode()  },
        {"build_no",            _buildData.BuildNumber         },
        {"win_streak",          _commonModel.CurrentWinStreak()},
        {"backend",             GetBackend()                   },
        {"inv",                 GetInventory()                 }
    };
    // The event may also be null JSON, as when it has no values of its own. It then contains
    // nothing, and the first assignment makes it an object.
    for (const auto& [name, value] : common.items())
        if (!event.contains(name))
            event[name] = value;
}

std::string AnalyticsBase::GetPlayerData() const
{
    return Json{
        {"onl", _internetConnectivity.IsOnline()         },
        {"pay", _iapProductProvider.HasPurchasedAnyItem()},
        {"ntf", _notificationManager.IsAuthorized()      }
    }
        .dump();
}

int AnalyticsBase::GetEnergy() const
{
    return _inventory.Energy.EnergyCount();
}

int AnalyticsBase::GetCoin() const
{
    return _inventory.Coin.GetClaimedAmount();
}

std::string AnalyticsBase::GetBoosters() const
{
    Json counts = Json::object();
    // Boosters that are free to try count as one.
    const auto add = [&](int itemId, int count) {
        // Being free matters only if the player has none: a free booster with a count of 0 is
        // reported as 1, one with a count of 3 stays 3.
        counts[std::string(GetBoosterAnalyticsName(itemId))] =
            count == 0 && _freebies.IsBoosterFree(itemId) ? 1 : count;
    };
    for (const int itemId : preLevelBoosters)
        add(itemId, _inventory.PreLevelBooster(itemId).GetClaimedAmount());
    for (const int itemId : inGameBoostersInReports)
        add(itemId, _inventory.InGameBooster(itemId).GetClaimedAmount());
    return counts.dump();
}

std::string AnalyticsBase::GetUnlimitedBoosters() const
{
    Json minutes = Json::object();
    for (const int itemId : preLevelBoosters) {
        const LimitedTimeInventoryItem& time = _inventory.PreLevelBooster(itemId).UnlimitedTime;
        // Started minutes are dropped, so 90 seconds are reported as 1 and 59 seconds as 0. Thus 0
        // still means active, and only -1 means that no unlimited time is running.
        minutes[std::string(GetBoosterAnalyticsName(itemId))] =
            time.IsActive() ? std::chrono::floor<std::chrono::minutes>(time.RemainingTime()).count() : -1;
    }
    return minutes.dump();
}

std::string AnalyticsBase::GetBackend() const
{
    const std::string& account = _serverPlayer.AccountId();
    // An empty account id is reported as a dash, so the field always has visible content.
    return Json{
        {"id", account.empty() ? "-" : account                            },
        {"t",  FormatDate(_serverManager.LastServerTime().value_or(never))}
    }
        .dump();
}

std::string AnalyticsBase::GetInventory() const
{
    // Energy and coins come from the getters that derived classes can use as well, so their own
    // reports agree with these figures.
    return Json{
        {"xp",   _inventory.XP.GetClaimedAmount()   },
        {"eng",  GetEnergy()                        },
        {"coin", GetCoin()                          },
        {"mon",  _inventory.Money.GetClaimedAmount()},
        {"lvl",  _commonModel.CurrentLevelIndex()   }
    }
        .dump();
}

std::string AnalyticsBase::GetLevelId() const
{
    return GetLevelId(_commonModel.CurrentLevelIndex());
}

std::string AnalyticsBase::GetLevelId(int levelIndex) const
{
    return _levelLoader.FindLevelName(levelIndex);
}

} // namespace game
