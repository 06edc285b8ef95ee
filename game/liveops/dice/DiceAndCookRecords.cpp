/*
 * Translates the event's tile and its record from and to JSON, and refuses those that the board
 * couldn't be played with. A tile is checked while it is parsed and throws; a record is checked on
 * request and gets its fault back as text. Both share one check of stages and cells. The rules
 * index into these lists without looking, so they depend on the ranges kept here.
 */
#include "liveops/dice/DiceAndCookRecords.h"

#include "economy/CountableInventoryItem.h"
#include "engine/text/Localization.h"
#include "liveops/dice/DiceAndCookRules.h"
#include "meta/map/episodes/EpisodeData.h"

#include <algorithm>
#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace game {

namespace {

REGISTER_TILE_DATA("dice_and_cook", DiceAndCookTileCustomData);

// The most that a tile or a cell may give at once. Even the highest bet then stays within what a player
// can own.
constexpr int MostAtOnce = 1'000'000;

std::string FindFault(const std::vector<DiceAndCookLiveopsStage>& stages,
                      const std::vector<DiceAndCookLiveopsBoardStep>& board)
{
    // Fewer stages than layers are fine, but a stage beyond the last layer would have nothing to
    // show.
    if (stages.empty() || stages.size() > DiceAndCookStages)
        return fmt::format("there are {} stages, the burger has {} layers", stages.size(), DiceAndCookStages);
    if (board.size() != DiceAndCookCells)
        return fmt::format("the board has {} cells, not {}", DiceAndCookCells, board.size());
    // A stage that takes no tokens would be completed by whatever roll comes next, even a miss.
    if (std::ranges::any_of(
            stages, [](const auto& stage) { return stage.RequiredTokenCount <= 0 || stage.Rewards.empty(); }))
        return "each stage takes tokens and has a reward";
    // Zero is allowed. At the highest bet the limit of 1,000,000 becomes 10,000,000, which still
    // fits an int.
    if (std::ranges::any_of(board,
                            [](const auto& step) { return step.Amount < 0 || step.Amount > MostAtOnce; }))
        return "a cell pays an impossible amount";
    return {};
}

} // namespace

std::optional<DiceAndCookBoardStepRewardType> DiceAndCookLiveopsBoardStep::FindBoardStepRewardType() const
{
    using Type = DiceAndCookBoardStepRewardType;
    // Upper case on both sides makes "Token" and "token" the same. An unknown name such as
    // "dragon" gives nothing here, and BoardStepRewardType() turns that into a miss.
    const std::string name = ToUpper(RewardType);
    for (const auto& [known, type] :
         {std::pair("MISS", Type::Miss), std::pair("TOKEN", Type::Token), std::pair("DICE", Type::Dice)})
        if (name == known)
            return type;
    return std::nullopt;
}

void to_json(Json& json, const DiceAndCookLiveopsBoardStep& step)
{
    ColumnsToJson(json, step);
    // Added beside the text column, not in its place. The game itself goes by the text, so the
    // number must be derived from it each time.
    json["BoardStepRewardType"] = static_cast<int>(step.BoardStepRewardType());
}

void from_json(const Json& json, DiceAndCookTileCustomData& tile)
{
    ColumnsFromJson(json, tile);
    // The columns are already filled in when the checks run, so after a throw the tile holds the
    // refused values and mustn't be used.
    if (const std::string fault = FindFault(tile.Stages, tile.BoardSteps); !fault.empty())
        throw JsonError(fault);
    if (tile.TimeInMinutes <= 0)
        throw JsonError("an event lasts at least a minute");
    // Zero passes: a roll may be free, and a level may bring no dice.
    for (const int amount : {tile.InitialDiceAmount, tile.EarnedDicePerWin, tile.DiceSpendAmountPerRoll})
        if (amount < 0 || amount > MostAtOnce)
            throw JsonError(fmt::format("{} is no number of dice", amount));
}

std::string FindFault(const DiceAndCookLiveopsData& data)
{
    // Comes first because the checks below compare indices with the sizes of these lists.
    if (std::string fault = FindFault(data.Stages, data.BoardSteps); !fault.empty())
        return fault;
    const auto isWithin = [](int value, int least, std::size_t end) {
        return value >= least && value < static_cast<int>(end);
    };
    if (data.State < LiveopsState::Inactive || data.State > LiveopsState::Claimed)
        return fmt::format("there is no state {}", static_cast<int>(data.State));
    // With six stages, -1 to 5 are valid; -1 means that none is completed yet.
    if (!isWithin(data.LastClaimedStage, -1, data.Stages.size()))
        return fmt::format("stage {} of {} was claimed", data.LastClaimedStage, data.Stages.size());
    // PlayTurn() needs a stage that is left, so a finished burger must not count as running. The
    // reverse is fine: a claimed event may have open stages if its time ran out.
    if (IsLastStageClaimed(data) && data.State != LiveopsState::Claimed)
        return "it goes on behind its end";
    if (!isWithin(data.CurrentBoardStep, 0, data.BoardSteps.size()))
        return fmt::format("the hat stands on cell {}", data.CurrentBoardStep);
    if (!isWithin(data.CurrentBetMultiplierIndex, 0, BetMultipliers.size()))
        return fmt::format("there is no bet {}", data.CurrentBetMultiplierIndex);
    for (const int amount : {data.EarnedDiceAmountPerLevel, data.DiceSpendAmountPerRoll})
        if (amount < 0 || amount > MostAtOnce)
            return fmt::format("{} is no number of dice", amount);
    for (const int count : {data.DiceCount, data.CurrentTokenCount, data.PreviousTokenCount, data.SyncCount})
        if (count < 0 || count > CountableInventoryItem::MostAmount)
            return fmt::format("nobody can have {}", count);
    if (data.EpId.empty() || data.EpIndex < 0)
        return "it belongs to no episode";
    return {};
}

} // namespace game
