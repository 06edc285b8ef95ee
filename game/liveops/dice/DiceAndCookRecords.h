#pragma once

#include "engine/data/Date.h"
#include "liveops/BaseLiveopsController.h"
#include "ui/effects/DiceAndCookTokenEffect.h"

namespace game {

// With `RequiredTokenCount` tokens the burger grows by a layer, which brings `Rewards`.
struct DiceAndCookLiveopsStage {
    int RequiredTokenCount = column("required_token");
    std::vector<Reward> Rewards = column("rewards");
};

// The reward of a board cell.
struct DiceAndCookLiveopsBoardStep {
    // "miss", "token" or "dice", in any case.
    std::string RewardType = column("type");
    // At the lowest bet.
    int Amount = column("amount");

    // Nothing if RewardType is unknown.
    std::optional<DiceAndCookBoardStepRewardType> FindBoardStepRewardType() const;
    DiceAndCookBoardStepRewardType BoardStepRewardType() const
    {
        return FindBoardStepRewardType().value_or(DiceAndCookBoardStepRewardType::Miss);
    }
};

// The server also gets the type as a number.
void to_json(Json& json, const DiceAndCookLiveopsBoardStep& step);

// How the event of a tile goes.
struct DiceAndCookTileCustomData {
    std::vector<DiceAndCookLiveopsStage> Stages = column("stages");
    // In the order in which the hat walks around.
    std::vector<DiceAndCookLiveopsBoardStep> BoardSteps = column("board_steps");
    int TimeInMinutes = column("minutes");
    int InitialDiceAmount = column("initial_dice_amount");
    int EarnedDicePerWin = column("dice_amount_per_level_win");
    int DiceSpendAmountPerRoll = column("dice_spend_amount_per_roll");
    // For players who don't complete all stages in time.
    std::vector<Reward> GameEndRewards = column("game_end_rewards");
};

// Throws where nobody could play the event.
void from_json(const Json& json, DiceAndCookTileCustomData& tile);

// The record of one run of the event. Saves and the server know its fields by these names.
struct DiceAndCookLiveopsData {
    std::vector<DiceAndCookLiveopsStage> Stages = column("steps");
    std::vector<DiceAndCookLiveopsBoardStep> BoardSteps = column("board_steps");
    int SyncCount = column("sync_count", 1);
    LiveopsState State = column("state");
    std::string EpId = column("ep_id");
    int EpIndex = column("ep_index");
    Date EndTime = column("end_time");
    // Index of the last completed stage, -1 if there is none.
    int LastClaimedStage = column("claimed_steps", -1);
    // Index of the hat's cell.
    int CurrentBoardStep = column("current_board_step");
    int DiceCount = column("dice_count");
    // Tokens collected for the current stage.
    int CurrentTokenCount = column("token_count");
    int EarnedDiceAmountPerLevel = column("dice_amount_per_level_win");
    int DiceSpendAmountPerRoll = column("dice_spend_amount_per_roll");
    std::vector<Reward> GameEndRewards = column("game_end_rewards");
    int CurrentBetMultiplierIndex = column("bet_multiplier");
    // In minutes.
    int EventDuration = column("event_duration");
    // CurrentTokenCount before the last cell that paid tokens.
    int PreviousTokenCount = column("previous_token");
};

// Says what is wrong with the record; empty if nothing is. The board's popup relies on a record without
// faults.
std::string FindFault(const DiceAndCookLiveopsData& data);

} // namespace game
