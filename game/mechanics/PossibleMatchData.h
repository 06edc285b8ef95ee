#pragma once

#include "engine/Types.h"
#include "mechanics/MatchInfo.h"

#include <vector>

namespace game {

using namespace engine;

// What a swap or a tap does.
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
    // What matches then, where Result is DefaultMatch or Merge.
    MatchInfo Match;

    // In world space; nothing for a tap.
    Vec2 GetDirection() const;
    // A discoball goes with every item, which is no reason to leave a board as it is.
    bool IsDiscoballMove() const;
};

struct PossibleMatchData {
    enum class SearchState { Reset, WorkInProgress, Ready };

    PossibleMatchData();

    bool HasMoveWorthPlaying() const;

    // Those of the last settled board, row by row. Complete when the state is Ready.
    std::vector<PossibleMatch> PossibleMatches;
    SearchState State = SearchState::Reset;
};

} // namespace game
