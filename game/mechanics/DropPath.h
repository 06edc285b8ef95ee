#pragma once

#include "board/data/GridIndex.h"

namespace game {

// Path of a falling item: to First, and from there maybe on to Last.
struct DropPath {
    GridIndex First = GridIndex::Null;
    GridIndex Last = GridIndex::Null;

    bool HasPath() const { return !First.IsNull(); }
    bool HasSecondPath() const { return !Last.IsNull(); }
    const GridIndex& Target() const { return HasSecondPath() ? Last : First; }
    DropPath Rest() const { return {.First = Last}; }
    // In cells; the way to the middle of `start` itself counts as half a cell.
    float GetLengthFrom(const GridIndex& start) const;

    bool operator==(const DropPath&) const = default;
};

} // namespace game
