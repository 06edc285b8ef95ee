/*
 * Reads rewards from JSON and tells the rest of the game how a reward type is grouped, shown and
 * named in reports. One table, `names`, serves both ends: ReadType() looks up its JSON keys, and
 * ToAnalyticsName() looks up its types. from_json() settles the type first, because the type
 * decides whether the amount is read. GetRewardPrefabType() falls back on GetRewardCategory(),
 * which relies on the order of the enum.
 */
#include "economy/Reward.h"

#include "economy/CountableInventoryItem.h"
#include "economy/InGameBoosters.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace game {

namespace {

// 24 now. LiveopsMultiplier must stay the last type, as ReadType() refuses the number of a type
// added after it.
constexpr int TypeCount = static_cast<int>(RewardTypes::LiveopsMultiplier) + 1;

struct TypeNames {
    RewardTypes Type;
    // In JSON.
    std::string_view Key;
    std::string_view AnalyticsName;
};

// A type without a row, such as TileCostReduction, can be read only by its number and is reported
// as unknown. An empty analytics name has the same effect in reports.
constexpr std::array names{
    TypeNames{RewardTypes::Money,              "money",    "money" },
    TypeNames{RewardTypes::Coin,               "coin",     "coin"  },
    TypeNames{RewardTypes::XP,                 "xp",       "xp"    },
    TypeNames{RewardTypes::Energy,             "energy",   "energy"},
    TypeNames{RewardTypes::Helibomb,           "hb",       "hb"    },
    TypeNames{RewardTypes::UnlimitedHelibomb,  "uhb",      "hb"    },
    TypeNames{RewardTypes::Rocket,             "rkt",      "rkt"   },
    TypeNames{RewardTypes::UnlimitedRocket,    "urkt",     "rkt"   },
    TypeNames{RewardTypes::TNT,                "tnt",      "tnt"   },
    TypeNames{RewardTypes::UnlimitedTNT,       "utnt",     "tnt"   },
    TypeNames{RewardTypes::Discoball,          "db",       "db"    },
    TypeNames{RewardTypes::UnlimitedDiscoball, "udb",      "db"    },
    TypeNames{RewardTypes::Hammer,             "hammer",   "but"   },
    TypeNames{RewardTypes::Slicer,             "slicer",   "sli"   },
    TypeNames{RewardTypes::ChiliBomb,          "chili",    "mrf"   },
    TypeNames{RewardTypes::Blender,            "blender",  "mon"   },
    TypeNames{RewardTypes::MoneyMultiplier,    "moneymul", {}      },
    TypeNames{RewardTypes::LimitedTimeOffer,   "offer",    {}      },
};

// An unknown name, a number out of range and a value of another kind all end at the throw.
RewardTypes ReadType(const Json& json)
{
    if (json.is_string()) {
        const auto found = std::ranges::find(names, json.get<std::string>(), &TypeNames::Key);
        if (found != names.end())
            return found->Type;
    } else if (json.is_number_integer()) {
        // Read with 64 bits so that the range is checked before narrowing: 4294967297 cut to 32
        // bits would pass as 1, a Coin.
        const auto type = json.get<std::int64_t>();
        if (type >= 0 && type < TypeCount)
            return static_cast<RewardTypes>(type);
    }
    throw JsonError("there is no reward_type " + json.dump());
}

} // namespace

void from_json(const Json& json, Reward& reward)
{
    // A value that is no object, such as 5, is treated like an object without the key.
    const auto type = json.is_object() ? json.find("reward_type") : json.end();
    if (type == json.end())
        throw JsonError("a reward has a reward_type");
    reward.Type = ReadType(*type);
    // A LimitedTimeOffer has a text as its amount, which isn't used.
    if (reward.Type == RewardTypes::LimitedTimeOffer)
        return;

    // Only the amount goes through the columns, since the type may be a name, which ReadType() has
    // already resolved. A missing amount is passed on as null.
    ColumnsFromJson(
        {
            {"amount", json.value("amount", Json())}
    },
        reward);
    // Both 0 and MostAmount are accepted.
    if (reward.Amount < 0 || reward.Amount > CountableInventoryItem::MostAmount)
        throw JsonError(fmt::format("no reward has an amount of {}", reward.Amount));
}

bool IsUnlimited(RewardTypes type)
{
    return type == RewardTypes::UnlimitedHelibomb || type == RewardTypes::UnlimitedRocket ||
           type == RewardTypes::UnlimitedTNT || type == RewardTypes::UnlimitedDiscoball;
}

RewardVisualCategory GetRewardCategory(RewardTypes type)
{
    // The comparisons depend on the enum's order: 0 to 3 are currencies and 4 to 11 pre-level
    // boosters, so TNT, which is 8, passes the first test and stops at the second.
    if (type <= RewardTypes::Energy)
        return RewardVisualCategory::Currency;
    if (type <= RewardTypes::UnlimitedDiscoball)
        return RewardVisualCategory::PreLevelBooster;
    return FindInGameBooster(type) != nullptr ? RewardVisualCategory::InGameBooster
                                              : RewardVisualCategory::None;
}

RewardVisualPrefabTypes GetRewardPrefabType(RewardTypes type)
{
    switch (type) {
    case RewardTypes::Money:
        return RewardVisualPrefabTypes::CurrencyMoney;
    case RewardTypes::Coin:
        return RewardVisualPrefabTypes::CurrencyCoin;
    case RewardTypes::XP:
        return RewardVisualPrefabTypes::CurrencyXP;
    case RewardTypes::Energy:
        return RewardVisualPrefabTypes::CurrencyEnergy;
    case RewardTypes::LiveopsRewardToken:
        return RewardVisualPrefabTypes::LiveopsRewardToken;
    default:
        break;
    }
    // Currencies need no case here, because all four have returned above.
    switch (GetRewardCategory(type)) {
    case RewardVisualCategory::PreLevelBooster:
        return RewardVisualPrefabTypes::PreLevelBooster;
    case RewardVisualCategory::InGameBooster:
        return RewardVisualPrefabTypes::InGameBooster;
    default:
        return RewardVisualPrefabTypes::None;
    }
}

std::string_view ToAnalyticsName(RewardTypes type)
{
    const auto found = std::ranges::find(names, type, &TypeNames::Type);
    // MoneyMultiplier has a row but no analytics name, so it gets the fallback too.
    return found != names.end() && !found->AnalyticsName.empty() ? found->AnalyticsName : "unknownRewardType";
}

RewardReport GetJson(const std::vector<Reward>& rewards)
{
    // Created as objects so that a side without rewards is written as {} and not as null.
    Json limited = Json::object(), unlimited = Json::object();
    for (const Reward& reward : rewards)
        (IsUnlimited(reward.Type) ? unlimited : limited)[std::string(ToAnalyticsName(reward.Type))] =
            reward.Amount;
    return {.Limited = limited.dump(), .Unlimited = unlimited.dump()};
}

} // namespace game
