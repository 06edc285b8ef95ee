#pragma once

#include "board/data/GridIndex.h"

namespace game {

// The board's drawing layers, from the back to the front. Renderers in templates name them, too:
//     "layer": "L1"
enum class SortingLayer {
    BoardBackground,
    B3,
    B3Particles,
    B2,
    B2Particles,
    B1,
    B1Particles,
    // The layer of items that match.
    Ground,
    GroundParticles,
    L1,
    L1Particles,
    L2,
    L2Particles,
    L3,
    L3Particles,
    L4,
    L4Particles,
    Roof,
    RoofParticles,

    // Texts and buttons in the world.
    WorldCanvasUI,
    OverWorldCanvasUI,
};

// The order within a layer.
namespace SortingSystem {

// How many orders each cell has: its own, 15 below it and 14 above it.
inline constexpr int OrdersPerCell = 30;
inline constexpr int LowestOrder = -1470;

// Rows further up lie above those below, and columns further right above those on the left.
constexpr int GetOrder(const GridIndex& cell)
{
    return LowestOrder + OrdersPerCell * (cell.X + 9 * (10 - cell.Y));
}

} // namespace SortingSystem

} // namespace game
