/*
 * Turns signals about levels, boosters, energy, bets and frame rate into named events and passes
 * them to SendEvent(). Item counts are looked up through tables that pair a report name with an
 * item id, and nested values such as goals and counts are dumped to JSON text, so that each fits
 * into one parameter. The end of a level gives two events: a short one, and a long one with the
 * statistics of the whole attempt.
 */
#include "app/util/FPSChecker.h"
#include "board/data/ItemId.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/LevelReports.h"
#include "boosters/BoosterSignals.h"
#include "economy/CommonModel.h"
#include "engine/Enumerators.h"
#include "level_scene/offer/EndGameOfferController.h"
#include "meta/prelevel/PreLevelSignals.h"
#include "online/analytics/AnalyticsEventReporter.h"
#include "online/analytics/BoosterAnalyticsName.h"

#include <algorithm>
#include <fmt/format.h>
#include <nlohmann/json.hpp>
#include <span>

namespace game {

namespace {

using Counts = std::map<int, int>;

// The tables fill this by position and GetCountsJson() unpacks it by position, so the order of the
// two fields matters.
struct NamedItem {
    const char* Name;
    int ItemId;
};
// These names equal the ones that GetBoosterAnalyticsName() returns for the same ids. Change both
// together, or one item will appear under two names in the reports.
constexpr NamedItem specialItems[] = {
    {"hb",  ItemId::Helibomb },
    {"rkt", ItemId::Rocket   },
    {"tnt", ItemId::TNT      },
    {"db",  ItemId::Discoball}
};
// Sent as "combo1": the pairs that include a helibomb. The other pairs go into "combo2", so a new
// combination belongs in just one of the two tables.
constexpr NamedItem helibombCombos[] = {
    {"hb_hb",  ItemId::HelibombHelibomb },
    {"rkt_hb", ItemId::RocketHelibomb   },
    {"tnt_hb", ItemId::TNTHelibomb      },
    {"db_hb",  ItemId::DiscoballHelibomb}
};
constexpr NamedItem otherCombos[] = {
    {"rkt_rkt", ItemId::RocketRocket      },
    {"tnt_rkt", ItemId::TNTRocket         },
    {"db_rkt",  ItemId::DiscoballRocket   },
    {"tnt_tnt", ItemId::TNTTNT            },
    {"db_tnt",  ItemId::DiscoballTNT      },
    {"db_db",   ItemId::DiscoballDiscoball}
};
// Only these four items are counted in "match_item_count". Another matchable item is left out of
// the report until it gets a row here.
constexpr NamedItem matchItems[] = {
    {"white",  ItemId::White },
    {"yellow", ItemId::Yellow},
    {"red",    ItemId::Red   },
    {"blue",   ItemId::Blue  }
};

// Counts of all `items` by name, including zeros.
std::string GetCountsJson(const Counts& counts, std::span<const NamedItem> items)
{
    // Starts as an object rather than null, so that an empty table would still give "{}".
    Json json = Json::object();
    // Goes through the table and not through the counts, so ids without a row are ignored. With
    // specialItems and counts that hold only two rockets, "rkt" is 2 and "hb", "tnt" and "db" are
    // 0.
    for (const auto& [name, itemId] : items) {
        const auto found = counts.find(itemId);
        json[name] = found != counts.end() ? found->second : 0;
    }
    return json.dump();
}

std::string GetSpecialItemsJson(const Counts& counts)
{
    return GetCountsJson(counts, specialItems);
}

// {"1":5,"2":3}
std::string GetNumberedJson(const std::vector<int>& values)
{
    // An explicit object makes an empty list come out as "{}" and not as "null".
    Json json = Json::object();
    // The key is built from the size before the new entry is added, so numbering starts at 1: the
    // first value meets size 0 and gets "1", the next meets size 1 and gets "2".
    for (const int value : values)
        json[std::to_string(json.size() + 1)] = value;
    return json.dump();
}

// Builds the long report of an attempt. The status is passed in because it comes from the signal
// and not from the level's data.
Json GetStats(const LastPlayedLevelData& level, int status)
{
    const auto [goals, goalsLeft] = level.GetGoalDataForAnalytics();
    const Counts& popped = level.PoppedItemCount;
    // A braced list becomes a JSON object only if each entry is a pair that starts with a string.
    // One entry of another shape would turn the whole report into an array.
    return {
        {"level_id", level.LevelName},
        {"status", status},
        {"goal", Json(goals).dump()},
        {"goal_left", Json(goalsLeft).dump()},
        {"moves_left", level.MovesRemained},
        {"moves_made", level.UsedMoves},
        {"moves", level.InitialMoveCount},
        {"boosters_use", Json(level.GetUsedBoosters()).dump()},
        {"ego", level.UsedEgoCount},
        {"time_spend", level.TimeSpentInSeconds()},
        {"special_items", GetSpecialItemsJson(level.CreatedSpecialItemCount)},
        {"combo1", GetCountsJson(popped, helibombCombos)},
        {"combo2", GetCountsJson(popped, otherCombos)},
        {"match_item_count", GetCountsJson(popped, matchItems)},
        {"shuffle_count", level.VisualShuffleCount},
        {"bet", level.CurrentBetMultiplier},
        {"electrify", level.ActivatedEnhancedCount},
        {"electrify_move", GetNumberedJson(level.EnhancedActivatedMoveCounts)},
        {"electrify_use_items", GetNumberedJson(level.SpecialItemPopCountPerEnhancedActivation)},
        {"try_count", level.LevelTryCount}
    };
}

// "dianco" for "dice_and_cook".
std::string ShortenLiveopsId(std::string_view id)
{
    // Keeps the first two characters of each part between underscores. In "dice_and_cook" the
    // parts start at 0, 5 and 9, which gives "di", "an" and "co". A part with a single character
    // adds just that one, and ids whose parts begin alike get the same short name.
    std::string name;
    for (std::size_t i = 0, part = 0; i < id.size(); ++i)
        if (id[i] == '_')
            part = i + 1;
        else if (i < part + 2)
            name += id[i];
    return name;
}

// The most tokens that fit into one parameter.
constexpr std::size_t TokensInParameter = 7;

} // namespace

void AnalyticsEventReporter::Report(const AnalyticsLevelStartSignal& signal)
{
    SendEvent("LevelStart", {
                                {"level_id",  GetLevelId()          },
                                {"trigger",   NameOf(signal.Trigger)},
                                {"bet",       signal.Bet            },
                                {"try_count", signal.TryCount       }
    });
}

void AnalyticsEventReporter::Report(const AnalyticsLevelEndSignal& signal)
{
    const LastPlayedLevelData& level = signal.Level;
    const int status = static_cast<int>(signal.Status);
    SendEvent("LevelEnd", {
                              {"level_id", level.LevelName           },
                              {"status",   status                    },
                              {"ego",      level.UsedEgoCount        },
                              {"bet",      level.CurrentBetMultiplier},
                              {"level",    level.LevelNo             }
    });

    // The statistics are a separate event, sent with CommonData::LeaveOut. Player data, energy and
    // coins are therefore set here by hand.
    Json stats = GetStats(level, status);
    stats["player_data"] = GetPlayerData();
    stats["energy"] = GetEnergy();
    stats["coin"] = GetCoin();
    SendEvent("LevelEndStats", std::move(stats), CommonData::LeaveOut);
}

void AnalyticsEventReporter::Report(const AnalyticsLevelEndRewardSignal& signal)
{
    // The level is taken from the signal's index, unlike in the events that call GetLevelId()
    // without an argument. "merit_money" is what remains of the total without the money for
    // leftover moves: a total of 500 with 120 for moves gives 380.
    Json event{
        {"level_id",        GetLevelId(signal.LevelIndex)                },
        {"total_money",     signal.TotalMoney                            },
        {"merit_money",     signal.TotalMoney - signal.RemainingMoveMoney},
        {"remaining_money", signal.RemainingMoveMoney                    },
        {"goal_money",      signal.GoalMoney                             },
        {"reward_xp",       signal.RewardXP                              },
        {"bet",             signal.Bet                                   },
        {"energy",          signal.Energy                                },
        {"level",           signal.LevelIndex                            }
    };
    // Runs on across the parts, so that each part continues where the one before it stopped.
    std::size_t next = 0;
    // The check for part 1 makes the loop run at least once, so "mini_game_tokens_1" is present as
    // "{}" even without tokens. With 16 tokens there are three parts, holding 7, 7 and 2.
    for (int part = 1; part == 1 || next < signal.Tokens.size(); ++part) {
        Json tokens = Json::object();
        // Capped at the number of tokens, since the last part may be shorter than the others.
        const std::size_t end = std::min(next + TokensInParameter, signal.Tokens.size());
        for (; next < end; ++next)
            tokens[ShortenLiveopsId(signal.Tokens[next].first)] = signal.Tokens[next].second;
        event[fmt::format("mini_game_tokens_{}", part)] = tokens.dump();
    }
    SendEvent("LevelEndReward", std::move(event));
}

void AnalyticsEventReporter::Report(const AnalyticsBoosterUseSignal& signal)
{
    // The booster's name is empty if the id is neither a special item nor an in-game booster. The
    // event is sent even then.
    SendEvent("BoosterUse", {
                                {"level_id",     GetLevelId()                             },
                                {"booster_name", GetBoosterAnalyticsName(signal.BoosterId)},
                                {"moves_left",   signal.MovesLeft                         },
                                {"trigger",      NameOf(signal.Trigger)                   }
    });
}

void AnalyticsEventReporter::Report(const AnalyticsEgoSignal& signal)
{
    // Here "ego" is text such as "ego_2", while the events for the end of a level send it as a
    // plain count under the same name.
    SendEvent("Ego", {
                         {"level_id", GetLevelId()},
                         {"goal", Json(signal.Goals.All).dump()},
                         {"goal_left", Json(signal.Goals.Remaining).dump()},
                         {"ego", fmt::format("ego_{}", signal.Ego)},
                         {"bet", signal.Bet},
                         {"electrify_percentage", signal.EnhancedPercentage},
                         {"response", signal.Response},
                         {"try_count", signal.TryCount}
    });
}

void AnalyticsEventReporter::Report(const AnalyticsEnhancedUse& signal)
{
    // The board's special items use the same four names as "special_items" in the level's
    // statistics, zeros included, so the two can be compared.
    SendEvent("ElectrifyUse", {
                                  {"level_id",                  GetLevelId()                              },
                                  {"board_situation",           GetSpecialItemsJson(signal.BoardSituation)},
                                  {"move_use",                  signal.MoveUse                            },
                                  {"electrify_special_item",    signal.EnhancedBreakState                 },
                                  {"electrify_number_in_level", signal.EnhancedNumberInLevel              }
    });
}

void AnalyticsEventReporter::Report(const AnalyticsLevelsCompleteSignal&)
{
    SendEvent("LevelsComplete", {});
}

void AnalyticsEventReporter::Report(const AnalyticsOutOfEnergySignal& signal)
{
    SendEvent("OutOfEnergy", {
                                 {"trigger", signal.Trigger}
    });
}

void AnalyticsEventReporter::Report(const AnalyticsBetChangeSignal& signal)
{
    // The signal's trigger is reported as "bet_placement", not as "trigger" like in other events.
    SendEvent("BetChange", {
                               {"bet_set",       signal.CurrentBet },
                               {"prev_bet",      signal.PreviousBet},
                               {"bet_placement", signal.Trigger    }
    });
}

void AnalyticsEventReporter::Report(const AnalyticsFPSSignal& signal)
{
    // Stays "unknown" for scenes other than "meta" and "gameplay". After a win the current level
    // is already the next one, so one is subtracted: with index 13 a won scene is reported as
    // "gameplay_level12", a lost one as "gameplay_level13". In the same way a finished episode is
    // looked up as the last completed one.
    std::string scene = "unknown";
    // The progress has already changed by what the player reached in the scene.
    if (signal.Scene == "meta")
        scene = "meta_" +
                (signal.IsNextEpisode ? _commonModel.LastCompletedEpisode() : _commonModel.CurrentEpisode());
    else if (signal.Scene == "gameplay")
        scene = fmt::format("gameplay_level{}", _commonModel.CurrentLevelIndex() - (signal.IsWin ? 1 : 0));
    SendEvent("FPS", {
                         {"time_spent",   signal.TimeSpent  },
                         {"avg",          signal.Avg        },
                         {"min",          signal.Min        },
                         {"median",       signal.Median     },
                         {"under_45",     signal.Under45    },
                         {"scene",        scene             },
                         {"quality_tier", signal.QualityTier},
                         {"battery",      signal.Battery    }
    });
}

} // namespace game
