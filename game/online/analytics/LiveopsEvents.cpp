/*
 * Reports what players do in live events. Entering, claiming and finishing are shared by live
 * events of different kinds: the event's name is put together from the signal, and With() merges
 * the live event's own values into the common ones. Popups, Iconic Tastes and Dice and Cook have
 * signals of their own, which are sent under fixed names with fixed parameters.
 */
#include "liveops/LiveopsSignals.h"
#include "liveops/dice/DiceAndCookSignals.h"
#include "liveops/jigsaw/IconicTastesSignals.h"
#include "online/analytics/AnalyticsEventReporter.h"

#include <nlohmann/json.hpp>

namespace game {

namespace {

// Adds a live event's own values to the report.
Json With(const std::map<std::string, std::string>& customData, Json event)
{
    // Runs after the common values are in place, so a custom value with the same name as a common
    // one, such as "status", replaces it.
    for (const auto& [name, value] : customData)
        event[name] = value;
    return event;
}

} // namespace

void AnalyticsEventReporter::Report(const AnalyticsLiveopsEnterSignal& signal)
{
    // The name is joined without a separator, so renaming a live event also renames its enter,
    // claim and finish reports. Both pairs of braces around the value are needed: with the inner
    // pair alone the JSON would be an array of two elements and not an object.
    SendEvent(signal.Name + "Enter", With(signal.CustomData, {
                                                                 {"event_last_time", signal.Duration}
    }));
}

void AnalyticsEventReporter::Report(const AnalyticsLiveopsClaimSignal& signal)
{
    // GetJson() gives the rewards as two values, which keeps unlimited ones apart from the rest.
    // Gifts and unlocked tiles are reported in the same form.
    const auto [gift, unlimited] = GetJson(signal.Rewards);
    SendEvent(signal.Name + "Claim",
              With(signal.CustomData,
                   {
                       {"gift",           gift           },
                       {"gift_unlimited", unlimited      },
                       {"game_progress",  signal.Progress}
    }));
}

void AnalyticsEventReporter::Report(const AnalyticsLiveopsFinishSignal& signal)
{
    // The state goes out as its number, so reordering the enumerators would change the meaning of
    // the reports.
    SendEvent(signal.Name + "Finish", With(signal.CustomData, {
                                                                  {"status",        static_cast<int>(signal.State)},
                                                                  {"game_progress", signal.Progress               }
    }));
}

void AnalyticsEventReporter::Report(const AnalyticsLiveOpsPopupOpen& signal)
{
    SendEvent("LiveOpsPopUpOpen", {
                                      {"trigger",         signal.Trigger       },
                                      {"event",           signal.EventName     },
                                      {"event_situation", signal.EventSituation}
    });
}

void AnalyticsEventReporter::Report(const AnalyticsIconicTastesCompleteSignal& signal)
{
    SendEvent("IconicTastesComplete", {
                                          {"puzzle_type", signal.PuzzleType}
    });
}

void AnalyticsEventReporter::Report(const AnalyticsDiceAndCookOpenedSignal& signal)
{
    SendEvent("DiceAndCookOpened", {
                                       {"dc_status", signal.Status}
    });
}

void AnalyticsEventReporter::Report(const AnalyticsDiceAndCookInfoSignal& signal)
{
    SendEvent("DiceAndCookInfo", {
                                     {"dc_status", signal.Status},
                                     {"scene",     signal.Scene }
    });
}

void AnalyticsEventReporter::Report(const AnalyticsDiceAndCookRollSignal& signal)
{
    // One event for a roll holds both the dice and the tile, so a result can be related to its bet
    // multiplier without joining events.
    SendEvent("DiceAndCookRoll", {
                                     {"dc_status",      signal.Status       },
                                     {"bet_multiplier", signal.BetMultiplier},
                                     {"dice_number",    signal.DiceNumber   },
                                     {"dc_tile_type",   signal.TileType     },
                                     {"dc_tile_value",  signal.TileValue    }
    });
}

void AnalyticsEventReporter::Report(const AnalyticsDiceAndCookBetChangedSignal& signal)
{
    // The bets are named "previous_state" and "current_state" here, whereas the general
    // "BetChange" event has "prev_bet" and "bet_set".
    SendEvent("DiceAndCookBetChange", {
                                          {"dc_status",      signal.Status     },
                                          {"previous_state", signal.PreviousBet},
                                          {"current_state",  signal.CurrentBet }
    });
}

} // namespace game
