#pragma once

#include <span>
#include <vector>

namespace game {

// The outline of a shape that is made of triangles, as pictures of odd form and areas to touch need it:
//     SortEdges(FindBoundary(GetEdges(triangles)))
struct Edge {
    // Places in the list of corners.
    int From;
    int To;

    bool operator==(const Edge&) const = default;
};

// Of all triangles, each given by three corners. Throws where a corner is missing.
std::vector<Edge> GetEdges(std::span<const int> triangles);
// Those that belong to only one triangle. All triangles have to turn the same way.
std::vector<Edge> FindBoundary(std::span<const Edge> edges);
// Each begins where the one before it ends, as far as they allow it.
std::vector<Edge> SortEdges(std::vector<Edge> edges);

} // namespace game
