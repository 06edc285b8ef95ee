#pragma once

#include "board/data/GridIndex.h"

namespace game {

// Where an item falls: to the first cell, and from there maybe on to the last.
struct DropPath {
    GridIndex First = GridIndex::Null;
    GridIndex Last = GridIndex::Null;

    bool HasPath() const { return !First.IsNull(); }
    bool HasSecondPath() const { return !Last.IsNull(); }
    const GridIndex& Target() const { return HasSecondPath() ? Last : First; }
    // What is left when the first cell is reached.
    DropPath Rest() const { return {.First = Last}; }
    // In cells. A way back to the middle of the item's own cell counts half.
    float GetLengthFrom(const GridIndex& start) const;

    bool operator==(const DropPath&) const = default;
};

} // namespace game
