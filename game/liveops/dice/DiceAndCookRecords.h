#pragma once

#include "engine/data/Date.h"
#include "liveops/BaseLiveopsController.h"
#include "ui/effects/DiceAndCookTokenEffect.h"

namespace game {

// So many tokens let the burger grow by a layer, which brings these.
struct DiceAndCookLiveopsStage {
    int RequiredTokenCount = column("required_token");
    std::vector<Reward> Rewards = column("rewards");
};

// What a cell of the board pays.
struct DiceAndCookLiveopsBoardStep {
    // "miss", "token" or "dice", in any case.
    std::string RewardType = column("type");
    // At the lowest bet.
    int Amount = column("amount");

    // Nothing where there is no such type.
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
    // For those who haven't completed all stages in time.
    std::vector<Reward> GameEndRewards = column("game_end_rewards");
};

// Throws where nobody could play the event.
void from_json(const Json& json, DiceAndCookTileCustomData& tile);

// Each run of the event has one of its own. Saves and the server know it by these names.
struct DiceAndCookLiveopsData {
    std::vector<DiceAndCookLiveopsStage> Stages = column("steps");
    std::vector<DiceAndCookLiveopsBoardStep> BoardSteps = column("board_steps");
    int SyncCount = column("sync_count", 1);
    LiveopsState State = column("state");
    std::string EpId = column("ep_id");
    int EpIndex = column("ep_index");
    Date EndTime = column("end_time");
    // -1 before the first.
    int LastClaimedStage = column("claimed_steps", -1);
    // Where the hat stands.
    int CurrentBoardStep = column("current_board_step");
    int DiceCount = column("dice_count");
    // For the stage that is being filled.
    int CurrentTokenCount = column("token_count");
    int EarnedDiceAmountPerLevel = column("dice_amount_per_level_win");
    int DiceSpendAmountPerRoll = column("dice_spend_amount_per_roll");
    std::vector<Reward> GameEndRewards = column("game_end_rewards");
    // Among the BetMultipliers.
    int CurrentBetMultiplierIndex = column("bet_multiplier");
    // In minutes.
    int EventDuration = column("event_duration");
    // Before the last cell that paid tokens.
    int PreviousTokenCount = column("previous_token");
};

// What can't be right in it, or nothing. The board's popup relies on all of that.
std::string FindFault(const DiceAndCookLiveopsData& data);

} // namespace game
