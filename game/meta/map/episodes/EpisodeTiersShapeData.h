#pragma once

#include "meta/map/episodes/TileIndex.h"

#include <span>
#include <vector>

namespace game {

// The shape of a city: which cells of a square have a tile, and in which ring around the headquarters. Rings
// are called tiers and count from 0, the innermost.
class EpisodeTiersShapeData {
public:
    static constexpr int HQ = -2;
    static constexpr int NonPlayField = -1;

    static constexpr int Count = 6;
    // `shapeIndex` counts from 1, as in EpisodeData. Throws if there is no such shape.
    static const EpisodeTiersShapeData& Get(int shapeIndex);

    int Size() const { return _size; }
    bool Contains(const TileIndex& cell) const
    {
        return cell.X >= 0 && cell.X < _size && cell.Y >= 0 && cell.Y < _size;
    }

    // The tier of a cell, HQ for the headquarters, or NonPlayField for a cell without a tile.
    int GetTierOfTileIndex(const TileIndex& cell) const;
    TileIndex GetHQIndex() const { return {_size / 2, _size / 2}; }
    // Without the headquarters.
    int GetTierTileCount() const;

    struct Tier {
        int Number;
        std::vector<TileIndex> Cells;
    };
    // In the order in which they are met column by column. The players' own cities depend on it, so it never
    // changes.
    std::vector<Tier> GetTierIndices() const;

private:
    EpisodeTiersShapeData(int size, std::span<const signed char> tiers) : _size(size), _tiers(tiers) {}

    int _size;
    // Column by column.
    std::span<const signed char> _tiers;
};

} // namespace game
