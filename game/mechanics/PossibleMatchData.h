#pragma once

#include "engine/Types.h"
#include "mechanics/MatchInfo.h"

#include <vector>

namespace game {

using namespace engine;

// Effects of a swap or a tap.
enum class SwapResult { DefaultMatch, Merge, SpecialItemPop, Combo };

// A move that the player could make.
struct PossibleMatch {
    // The item that moves or pops.
    GridIndex From;
    int FromId;
    // Null for a tap.
    GridIndex To;
    int ToId;
    SwapResult Result;
    // The match, if Result is DefaultMatch or Merge.
    MatchInfo Match;

    // A unit vector in world space; zero for a tap.
    Vec2 GetDirection() const;
    // Whether the move sets off a discoball without combining it. Such a move is always possible, so it
    // doesn't save a board from being shuffled.
    bool IsDiscoballMove() const;
};

// The moves that the player could make now. PossibleMatchFinderSystem keeps them up to date.
struct PossibleMatchData {
    enum class SearchState { Reset, WorkInProgress, Ready };

    PossibleMatchData();

    bool HasMoveWorthPlaying() const;

    // The moves on the board as it came to rest last, row by row; complete when State is Ready.
    std::vector<PossibleMatch> PossibleMatches;
    SearchState State = SearchState::Reset;
};

} // namespace game
