#pragma once

namespace game {

// A cell beside a candy stick.
enum class StickNeighbor { Board, Stick, Nothing };

// How the stick looks in a corner of its cell.
enum class StickCorner {
    None,
    // The horizontal side goes on into the next cell, stops at a straight edge of the board, or stops where
    // the board has a corner.
    Horizontal,
    HorizontalEnd,
    HorizontalEndAtCorner,
    // The same for the vertical side.
    Vertical,
    VerticalEnd,
    VerticalEndAtCorner,
    // Both sides meet.
    Bend,
};

// Takes the neighbours above or below, left or right, and across the corner.
constexpr StickCorner FindStickCorner(StickNeighbor vertical, StickNeighbor horizontal, StickNeighbor across)
{
    using enum StickCorner;
    const auto goOn = [across](StickNeighbor ahead, StickCorner on, StickCorner end,
                               StickCorner endAtCorner) {
        if (across == StickNeighbor::Nothing)
            return endAtCorner;
        return ahead == StickNeighbor::Nothing && across == StickNeighbor::Board ? end : on;
    };
    const bool hasHorizontalSide = vertical == StickNeighbor::Board;
    const bool hasVerticalSide = horizontal == StickNeighbor::Board;
    if (hasHorizontalSide && hasVerticalSide)
        return Bend;
    if (hasHorizontalSide)
        return goOn(horizontal, Horizontal, HorizontalEnd, HorizontalEndAtCorner);
    if (hasVerticalSide)
        return goOn(vertical, Vertical, VerticalEnd, VerticalEndAtCorner);
    return None;
}

} // namespace game
