/*
 * Teaches the first ordinary match that the search has found on the board. The swap is looked up
 * rather than fixed, so the lesson fits any board, and it ends without a word if there is none.
 */
#include "boosters/lessons/FirstLevelTutorialTransaction.h"

#include "boosters/GameplayTutorialManager.h"
#include "boosters/lessons/BoardLesson.h"
#include "engine/Frame.h"
#include "mechanics/PossibleMatchData.h"

#include <algorithm>

namespace game {

Task<> FirstLevelTutorialTransaction::Start()
{
    co_await Until([this] { return _possibleMatchData.State == PossibleMatchData::SearchState::Ready; });
    const PossibleMatch* const match = FindMatch();
    if (match == nullptr)
        co_return;

    // Copied before the lesson waits, because the match points into a list that may change once
    // the player moves.
    const GridIndex from = match->From, to = match->To;
    const Vec2 direction = match->GetDirection();
    std::vector<GridIndex> bright(match->Match.MatchedGrids().begin(), match->Match.MatchedGrids().end());
    bright.push_back(from);
    GameplayTutorialManager::Lesson lesson(_tutorialManager);
    // The swap may be made from either end: if from goes {1, 0}, to goes {-1, 0}.
    lesson.Allow({
        {from, direction },
        {to,   -direction}
    });
    co_await _boardLesson.Teach(
        {.Text = "first_match_tutorial", .Cell = from, .Direction = direction, .Bright = std::move(bright)});
}

const PossibleMatch* FirstLevelTutorialTransaction::FindMatch() const
{
    const auto& moves = _possibleMatchData.PossibleMatches;
    const auto found = std::ranges::find(moves, SwapResult::DefaultMatch, &PossibleMatch::Result);
    return found != moves.end() ? &*found : nullptr;
}

} // namespace game
