#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace game {

struct EpisodeData;
struct EpisodeTile;

// The keys of the templates that make up a tile of the map. The map and the packer find them here.
struct TileTemplates {
    // `exists` tells whether there is a template with that key.
    TileTemplates(const EpisodeData& episode, const EpisodeTile& tile,
                  const std::function<bool(std::string_view)>& exists);

    // The template with the Tile component.
    std::string Kind;
    // The template with the TileVisual.
    std::string Building;
    // The template with the LockTileVisual. Empty for the headquarters.
    std::string Plot;
    // The picture on the plot's sign. Empty for plots that belong to one kind of tile alone.
    std::string Emblem;
    // Whether nobody has drawn the building yet. Only builds for developers have such tiles.
    bool IsTemporary = false;
};

} // namespace game
