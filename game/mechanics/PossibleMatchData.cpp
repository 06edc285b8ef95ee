/*
 * Answers questions about moves already found: which way they go and whether they're worth
 * playing.
 */
#include "mechanics/PossibleMatchData.h"

#include "board/data/ItemId.h"

#include <algorithm>

namespace game {

Vec2 PossibleMatch::GetDirection() const
{
    // Rows grow downward, the world upward.
    return To.IsNull() ? Vec2(0) : Vec2(To.X - From.X, From.Y - To.Y);
}

bool PossibleMatch::IsDiscoballMove() const
{
    // A popping special item stands in From; in a match the discoball can be the item that gets
    // displaced, in To.
    return (Result == SwapResult::SpecialItemPop ? FromId : ToId) == ItemId::Discoball &&
           Result != SwapResult::Combo;
}

PossibleMatchData::PossibleMatchData()
{
    PossibleMatches.reserve(256);
}

bool PossibleMatchData::HasMoveWorthPlaying() const
{
    // Also false for an empty list.
    return !std::ranges::all_of(PossibleMatches, &PossibleMatch::IsDiscoballMove);
}

} // namespace game
