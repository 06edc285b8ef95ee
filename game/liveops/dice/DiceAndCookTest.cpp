/*
 * Checks the dice event on two levels. The rules tests build a bare record from a tile and play
 * turns on it directly, with worked numbers and with a bot. The fixture tests go through the
 * controller, and restart the game between steps to see what was really stored, granted and sent
 * to the server. Tile() supplies a valid event to both, which single tests then change or damage.
 */
#include "app/persistence/DatabaseManager.h"
#include "board/level/LastPlayedLevelData.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/Random.h"
#include "liveops/LiveopsManager.h"
#include "liveops/dice/DiceAndCookTileLiveopsController.h"
#include "meta/map/episodes/EpisodeData.h"
#include "testing/TestLiveops.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace game {
namespace {

using RewardType = DiceAndCookBoardStepRewardType;

// A ring of plates with tomatoes, dice and nothing, three days and 20 dice. Each stage pays ten coins for
// each token that it takes.
Json Tile(const std::vector<int>& stages)
{
    // The 4320 minutes are the 72 hours that the tests below let pass. The 7 coins at the end
    // can't be mistaken for stage rewards, which are multiples of ten.
    Json tile = {
        {"minutes",                    3 * 24 * 60                                            },
        {"initial_dice_amount",        20                                                     },
        {"dice_amount_per_level_win",  2                                                      },
        {"dice_spend_amount_per_roll", 1                                                      },
        {"game_end_rewards",           Json::array({{{"reward_type", "coin"}, {"amount", 7}}})},
        {"stages",                     Json::array()                                          },
        {"board_steps",                Json::array()                                          }
    };
    for (const int tokens : stages)
        tile["stages"].push_back({
            {"required_token", tokens                                                           },
            {"rewards",        Json::array({{{"reward_type", "coin"}, {"amount", 10 * tokens}}})}
        });
    // Cells 4, 9, 14 and 19 give dice, cells 1, 6, 11 and 16 are misses, and the others pay
    // tokens. Amounts repeat as 1, 2, 3. The names differ in case on purpose, since any case must
    // be understood.
    for (int i = 0; i < 20; ++i)
        tile["board_steps"].push_back({
            {"type",   i % 5 == 4   ? "DICE"
                     : i % 5 == 1 ? "miss"
                                  : "Token"},
            {"amount", 1 + i % 3                               }
        });
    return tile;
}

DiceAndCookLiveopsData RecordOf(const Json& tile)
{
    // Goes through the text form, so the tile's own checks run as well.
    const auto data = FromJson<DiceAndCookTileCustomData>(tile.dump());
    EXPECT_TRUE(data) << data.Error();
    DiceAndCookLiveopsData record;
    record.Stages = data->Stages;
    record.BoardSteps = data->BoardSteps;
    record.State = LiveopsState::Started;
    // FindFault() refuses a record without an episode, and the bot's test calls it after each
    // turn.
    record.EpId = "ep01_ny";
    record.DiceCount = data->InitialDiceAmount;
    record.DiceSpendAmountPerRoll = data->DiceSpendAmountPerRoll;
    return record;
}

TEST(DiceAndCookRulesTest, TheBetGoesAsHighAsThePlayerCanPay)
{
    // The last two columns are the expected bet indices. In the third row the next bet would cost
    // 10 of 9 dice, so it falls back to 0, while the current one costs 6 and stays. In the fourth
    // the current bet is already too dear, and index 2 is the highest that can be paid. The last
    // two rows can't pay at all and still get 0.
    struct {
        int Dice, Cost, Bet, Next, Affordable;
    } const cases[] = {
        {100, 2, 0, 1, 0},
        {100, 2, 4, 0, 4},
        {9,   2, 2, 0, 2},
        {7,   2, 3, 0, 2},
        {1,   2, 0, 0, 0},
        {0,   1, 4, 0, 0},
    };
    for (const auto& it : cases) {
        DiceAndCookLiveopsData record = RecordOf(Tile({5}));
        record.DiceCount = it.Dice;
        record.DiceSpendAmountPerRoll = it.Cost;
        record.CurrentBetMultiplierIndex = it.Bet;
        // Asked first, because IncreaseBetMultiplier() changes the index that it starts from.
        EXPECT_EQ(FindAffordableBet(record), it.Affordable) << it.Dice;
        IncreaseBetMultiplier(record);
        EXPECT_EQ(record.CurrentBetMultiplierIndex, it.Next) << it.Dice;
    }
}

TEST(DiceAndCookRulesTest, WhatIsLeftOfAStageGoesToTheNextTurn)
{
    DiceAndCookLiveopsData record = RecordOf(Tile({10, 20, 30}));
    // Cell 3 pays tokens, normally one. From cell 18 a 5 leads there, and the factor 5 of bet
    // index 3 makes 25 of its 5. With the 8 from before that is 33; the stage takes 10 and leaves
    // 23. The roll costs 5 of 20 dice.
    record.BoardSteps[3].Amount = 5;
    record.CurrentBoardStep = 18;
    record.CurrentTokenCount = 8;
    record.CurrentBetMultiplierIndex = 3;
    const DiceAndCookTurn turn = PlayTurn(record, 5);
    EXPECT_EQ(turn.ToCell, 3);
    EXPECT_EQ(turn.Amount, 25);
    EXPECT_EQ(turn.TokenCount, 33);
    EXPECT_TRUE(turn.HasCompletedStage);
    EXPECT_EQ(record.PreviousTokenCount, 8);
    EXPECT_EQ(record.CurrentTokenCount, 23);
    EXPECT_EQ(record.DiceCount, 15);

    // The tokens that are left complete the next stage, although this roll is a miss.
    const DiceAndCookTurn next = PlayTurn(record, 3);
    // From cell 3 a 3 leads to cell 6, a miss. The 23 tokens cover the 20 of the second stage, and
    // 3 remain.
    EXPECT_EQ(next.RewardType, RewardType::Miss);
    EXPECT_TRUE(next.HasCompletedStage);
    EXPECT_EQ(record.CurrentTokenCount, 3);
    EXPECT_EQ(record.LastClaimedStage, 1);
}

// A bot that changes its bet as it likes, and wins a level whenever it has nothing to roll.
TEST(DiceAndCookRulesTest, AThousandEventsAddUp)
{
    const std::vector<int> stages{8, 14, 20, 26, 34, 44};
    int turns = 0;
    for (int event = 0; event < 1000; ++event) {
        DiceAndCookLiveopsData record = RecordOf(Tile(stages));
        // A second set of books, kept only from what the turns report, to be compared with the
        // record.
        int dice = record.DiceCount, tokens = 0, coins = 0;
        while (record.State == LiveopsState::Started) {
            if (Random::Chance(0.3f))
                IncreaseBetMultiplier(record);
            // Brings a bet that has become too dear down again. Even the lowest may be out of
            // reach, and then the bot gets two dice as if it had won a level.
            record.CurrentBetMultiplierIndex = FindAffordableBet(record);
            if (!HasEnoughDices(record)) {
                IncreaseDiceAmount(record, 2);
                dice += 2;
                continue;
            }
            dice -= GetRollCost(record);
            const DiceAndCookTurn turn = PlayTurn(record, Random::Range(1, 7));
            dice += turn.RewardType == RewardType::Dice ? turn.Amount : 0;
            tokens += turn.RewardType == RewardType::Token ? turn.Amount : 0;
            for (const Reward& reward : turn.Rewards)
                coins += reward.Amount;
            // A turn must leave behind a record that could be loaded again.
            ASSERT_EQ(FindFault(record), "");
            ASSERT_EQ(record.DiceCount, dice);
            ++turns;
        }
        // The stages take 146 tokens together, at ten coins each.
        EXPECT_EQ(coins, 1460);
        // Whatever was collected beyond the 146 must still be there, so no tokens got lost between
        // stages.
        EXPECT_EQ(record.CurrentTokenCount, tokens - 146);
    }
    RecordProperty("TurnsOfAnEvent", turns / 1000);
}

struct DiceAndCookTest : ::testing::Test, TestLiveops {
    // Looked up at each call, so no reference is kept over a Restart(). The cast throws if the
    // controller is of another type.
    DiceAndCookTileLiveopsController& Event()
    {
        return dynamic_cast<DiceAndCookTileLiveopsController&>(*Manager().Find("dice_and_cook"));
    }
    // Needs an event that has been built, as there is no check for a missing record.
    const DiceAndCookLiveopsData& Record() { return *Event().Record(); }
    // The episode becomes the record's EpIndex, by which the tests tell one event from the next.
    // False means that the tile was refused.
    bool Build(const Json& tile, int episode = 0)
    {
        return Event().OnTileUnlocked({.Id = "dice_and_cook", .CustomData = {tile.dump()}}, episode);
    }
};

TEST_F(DiceAndCookTest, WhatWasRolledOutlivesAKill)
{
    ASSERT_TRUE(Build(Tile({4, 6})));
    int coins = Coins();
    for (int turn = 0; Event().State() == LiveopsState::Started; ++turn) {
        // Keeps a turn that makes no progress from looping forever.
        ASSERT_LT(turn, 100);
        if (!HasEnoughDices(Record())) {
            BeginLevel();
            // A level played at three times the bet brings three times the 2 dice, hence the 6
            // below.
            player.Get<LastPlayedLevelData>().CurrentBetMultiplier = 3;
            const int before = Record().DiceCount;
            Manager().OnLevelWin();
            EXPECT_EQ(Record().DiceCount, before + 6);
        }
        for (const Reward& reward : Event().RollDice().Rewards)
            coins += reward.Amount;
        // The whole record is compared as text, after each turn and not just at the end, so a
        // field that isn't saved shows up at once.
        const std::string rolled = ToJson(Record());
        Restart();
        EXPECT_EQ(ToJson(Record()), rolled);
        EXPECT_EQ(Coins(), coins);
    }
    EXPECT_TRUE(Event().IsWon());
    // End rewards are for those who didn't finish; a complete burger gets none.
    EXPECT_TRUE(Event().GiveGameEndRewards().empty());
    // The index of the second and last stage, as the server has it.
    EXPECT_EQ(Json::parse(server.Records["dice_and_cook"])["claimed_steps"], 1);
}

TEST_F(DiceAndCookTest, WhoDoesNotFinishInTimeGetsTheEndRewardsOnce)
{
    ASSERT_TRUE(Build(Tile({1000})));
    const int coins = Coins();
    EXPECT_TRUE(Event().GiveGameEndRewards().empty());
    // Exactly the length of the event, so its time is up.
    Restart(std::chrono::hours(72));
    EXPECT_EQ(Event().State(), LiveopsState::Ended);
    // End rewards aren't granted until they are shown.
    Restart();
    EXPECT_EQ(Coins(), coins);
    EXPECT_EQ(Event().GiveGameEndRewards().size(), 1);
    // The claim itself must be stored, or a restart would pay the 7 coins again.
    Restart();
    EXPECT_EQ(Event().State(), LiveopsState::Claimed);
    EXPECT_TRUE(Event().GiveGameEndRewards().empty());
    EXPECT_EQ(Coins(), coins + 7);

    // Nor does a new event take them away.
    ASSERT_TRUE(Build(Tile({1000}), 1));
    // Replaces the event of episode 1 while it is unfinished. Its end rewards are paid at that
    // moment, which makes the second 7 coins.
    ASSERT_TRUE(Build(Tile({500}), 2));
    EXPECT_EQ(Coins(), coins + 14);
    Restart();
    EXPECT_EQ(Record().EpIndex, 2);
    EXPECT_EQ(Record().DiceCount, 20);

    // If the game is killed before a new event's tile is stored, the server hasn't heard of it either.
    const int saves = server.Saves;
    // The exception breaks off the write around the new event, so its record must vanish with it.
    EXPECT_THROW(player.Get<DatabaseManager>().User().Write([&] {
        Build(Tile({500}), 3);
        throw std::runtime_error("killed");
    }),
                 std::runtime_error);
    // Gives a save that might still be on its way the time to arrive and be counted.
    player.Run();
    EXPECT_EQ(server.Saves, saves);
    Restart();
    EXPECT_EQ(Event().State(), LiveopsState::Started);
    EXPECT_EQ(Record().EpIndex, 2);
    // Replacing episode 2 would have paid another 7 coins. They must be undone together with the
    // new record.
    EXPECT_EQ(Coins(), coins + 14);
}

TEST_F(DiceAndCookTest, RemindsHalfADayBeforeTheEndButNotAtNight)
{
    ASSERT_TRUE(Build(Tile({5})));
    // Moves the present through a whole day, so the reminder is tried from each hour of the clock.
    for (int hour = 0; hour < 24; ++hour) {
        const auto reminder = Event().GetNotification();
        ASSERT_TRUE(reminder);
        const LocalDate moment = player.clock.ToLocal(player.clock.Now() + reminder->Delay);
        // The time since local midnight. The reminder may come before two or from nine on, but not
        // between.
        const Ticks time = moment - std::chrono::floor<std::chrono::days>(moment);
        EXPECT_TRUE(time < std::chrono::hours(2) || time >= std::chrono::hours(9));
        player.Run(std::chrono::hours(1));
    }
    // Now 61 of the 72 hours are gone. Only 11 are left, less than half a day, so there is nothing
    // to remind of.
    player.Run(std::chrono::hours(37));
    EXPECT_FALSE(Event().GetNotification());
}

TEST_F(DiceAndCookTest, RefusesBoardsAndRecordsThatNobodyCouldPlay)
{
    Json tile = Tile({5, 5});
    // An unknown reward type doesn't make the tile unplayable: the cell becomes a miss, and the
    // log names the word.
    tile["board_steps"][3]["type"] = "dragon";
    ASSERT_TRUE(Build(tile));
    EXPECT_EQ(Record().BoardSteps[3].BoardStepRewardType(), RewardType::Miss);
    EXPECT_NE(player.log.Take().find("dragon"), std::string::npos);

    const Json empty = Json::array();
    Json crowded = tile["board_steps"];
    crowded.push_back(crowded[0]);
    // Each case spoils one column of a valid tile, so a refusal can only come from that column.
    // The crowded board has 21 cells.
    for (const auto& [part, content] :
         {std::pair("board_steps", empty), std::pair("board_steps", crowded), std::pair("stages", empty),
          std::pair("minutes", Json(0)), std::pair("dice_spend_amount_per_roll", Json(-1))}) {
        Json damaged = Tile({5, 5});
        damaged[part] = content;
        EXPECT_FALSE(Build(damaged, 1)) << part;
    }

    Json newer = Json::parse(ToJson(Record()));
    newer["sync_count"] = 50;
    EXPECT_EQ(newer["board_steps"][4]["BoardStepRewardType"], 2);
    // Cell 20 and bet 5 lie just behind the last valid index, and -2 just below the lowest stage.
    // Stage 1 is the last of two, so claiming it contradicts a state that still says started.
    const std::pair<const char*, Json> faults[] = {
        {"board_steps",        empty  },
        {"board_steps",        crowded},
        {"steps",              empty  },
        {"current_board_step", 20     },
        {"current_board_step", -1     },
        {"bet_multiplier",     5      },
        {"claimed_steps",      1      },
        {"claimed_steps",      -2     },
        {"dice_count",         -1     },
        {"state",              7      },
    };
    for (const auto& [column, value] : faults) {
        Json damaged = newer;
        damaged[column] = value;
        EXPECT_FALSE(Event().UpdateDataFromServer(damaged.dump())) << column << value;
    }
    player.log.Take();
    // The counterpart to the refusals: the same record without damage is accepted, and its 77 dice
    // outlast a restart.
    newer["dice_count"] = 77;
    EXPECT_TRUE(Event().UpdateDataFromServer(newer.dump()));
    Restart();
    EXPECT_EQ(Record().DiceCount, 77);
}

} // namespace
} // namespace game
