#pragma once

#include <span>
#include <vector>

namespace game {

// Nothing in the game uses this yet. The outline of a shape that is made of triangles:
//     SortEdges(FindBoundary(GetEdges(triangles)))
struct Edge {
    // Indices in the list of corners.
    int From;
    int To;

    bool operator==(const Edge&) const = default;
};

// Every three indices are a triangle. Throws if the last triangle is incomplete.
std::vector<Edge> GetEdges(std::span<const int> triangles);
// The edges that belong to only one triangle. All triangles must be wound the same way.
std::vector<Edge> FindBoundary(std::span<const Edge> edges);
// Orders the edges so that each begins where the one before it ends, as far as possible.
std::vector<Edge> SortEdges(std::vector<Edge> edges);

} // namespace game
