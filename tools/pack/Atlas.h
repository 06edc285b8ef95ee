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

// As few and as small ones as hold all the pictures. Those of the same thing, which follow one another, share
// one where they can.
std::vector<Atlas> PackAtlases(const std::vector<Image>& pictures,
                               const std::vector<std::string>& things = {});

} // namespace tools
