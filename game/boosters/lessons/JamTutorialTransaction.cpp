/*
 * Teaches jam in two moves on fixed cells: a swap that makes a special item, then the use of that
 * item. Between them it waits for the board to settle and checks the result, so the second part
 * starts only if the first left what it needs.
 */
#include "boosters/lessons/JamTutorialTransaction.h"

#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/transactions/LevelSettleData.h"
#include "boosters/GameplayTutorialManager.h"
#include "boosters/lessons/BoardLesson.h"
#include "engine/Frame.h"
#include "mechanics/PossibleMatchData.h"

#include <algorithm>

namespace game {

namespace {

// In the level that brings jam, these two make a special item in the lower cell.
constexpr GridIndex above{5, 3}, below{5, 4};

// Directions count y upwards while rows count downwards: from row 3 to row 4 is down, {0, -1}.
constexpr Vec2 tap{0, 0}, up{0, 1}, down{0, -1}, left{-1, 0}, right{1, 0};

} // namespace

Task<> JamTutorialTransaction::Start()
{
    GameplayTutorialManager::Lesson lesson(_tutorialManager);
    co_await UntilMovesAreKnown();
    const auto isMeant = [](const PossibleMatch& move) {
        return move.From == above && move.To == below && move.Result == SwapResult::Merge;
    };
    // If the board doesn't offer exactly this merge, the lesson ends before it points at anything.
    if (std::ranges::none_of(_possibleMatchData.PossibleMatches, isMeant))
        co_return;
    lesson.Allow({
        {above, down},
        {below, up  }
    });
    co_await _boardLesson.Teach({
        .Text = "jam_forced_tutorial_1",
        .Cell = above,
        .Direction = down,
        .Bright = {above, below, below.Left(), below.Right(), below.Right(2)}
    });

    // Allows no move while the merge plays out, since Teach returns as soon as the move is
    // counted.
    lesson.Allow({});
    co_await UntilMovesAreKnown();
    if (!ItemId::IsSpecialItem(_levelData[below].Id))
        co_return;
    // Any use of the special item will do here, whether a tap or a swap to one of the four sides.
    lesson.Allow({
        {below, tap  },
        {below, up   },
        {below, down },
        {below, left },
        {below, right}
    });
    // The board stays bright, so that the player sees the jam spread.
    co_await _boardLesson.Teach({.Text = "jam_forced_tutorial_2",
                                 .Cell = below,
                                 .Bright = {below},
                                 .DarkBelow = SortingLayer::BoardBackground});
}

Task<> JamTutorialTransaction::UntilMovesAreKnown()
{
    // Both must hold in the same check, so a finished search doesn't count while the board still
    // moves.
    co_await Until([this] {
        return _levelSettleData.IsSettled &&
               _possibleMatchData.State == PossibleMatchData::SearchState::Ready;
    });
}

} // namespace game
