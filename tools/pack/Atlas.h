#pragma once

#include "tools/pack/Image.h"

namespace tools {

// Pictures side by side in one.
struct Atlas {
    static constexpr int LargestSize = 2048;
    // Around each picture, so that its neighbours don't shine in where it is drawn much smaller than it is.
    static constexpr int Margin = 4;

    struct Place {
        std::size_t Picture;
        int X, Y;
    };

    Image image;
    std::vector<Place> Places;
};

// Packs the pictures into few, small atlases. `things` names what each picture belongs to: neighbours with
// the same name share an atlas if they fit into one.
std::vector<Atlas> PackAtlases(const std::vector<Image>& pictures,
                               const std::vector<std::string>& things = {});

} // namespace tools
