/*
 * Turns triangles into directed edges, cancels those that two triangles share and links the rest
 * into a chain. The direction in which a triangle passes its edges has to survive each step, since
 * both the cancelling and the linking depend on it.
 */
#include "app/util/EdgeHelpers.h"

#include <algorithm>
#include <stdexcept>

namespace game {

std::vector<Edge> GetEdges(std::span<const int> triangles)
{
    if (triangles.size() % 3 != 0)
        throw std::invalid_argument("A triangle has three corners.");
    std::vector<Edge> edges;
    edges.reserve(triangles.size());
    for (std::size_t i = 0; i < triangles.size(); i += 3)
        for (std::size_t corner = 0; corner < 3; ++corner)
            edges.push_back({triangles[i + corner], triangles[i + (corner + 1) % 3]});
    return edges;
}

std::vector<Edge> FindBoundary(std::span<const Edge> edges)
{
    // Two triangles pass the edge that they share in opposite directions.
    std::vector<Edge> boundary;
    for (const Edge& edge : edges)
        if (const auto other = std::ranges::find(boundary, Edge{edge.To, edge.From}); other != boundary.end())
            boundary.erase(other);
        else
            boundary.push_back(edge);
    return boundary;
}

std::vector<Edge> SortEdges(std::vector<Edge> edges)
{
    // Comparing `i + 1` avoids the wrap of `size() - 1` on an empty list.
    for (std::size_t i = 0; i + 1 < edges.size(); ++i) {
        const auto next = edges.begin() + static_cast<std::ptrdiff_t>(i) + 1;
        // Without a successor the order stays, and a new chain begins with the next edge.
        if (const auto found = std::ranges::find(next, edges.end(), edges[i].To, &Edge::From);
            found != edges.end())
            std::iter_swap(next, found);
    }
    return edges;
}

} // namespace game
