#pragma once

#include "engine/graphics/Sprite.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

// What a bundle says about its pictures. It is the archive's entry "index.json"; all other assets are files
// of their own.
struct BundleIndex {
    static constexpr std::string_view FileName = "index.json";

    struct Atlas {
        std::string File;
        int Width = 0;
        int Height = 0;
        Filter filter = Filter::Scaled;
    };
    struct Picture {
        std::string Key;
        std::size_t Atlas = 0;
        // Without its texture.
        Sprite sprite;
    };
    struct Sheet {
        std::string Key;
        std::vector<std::string> Pictures;
    };

    // Grows with every change of the content.
    int Version = 0;
    std::vector<Atlas> Atlases;
    std::vector<Picture> Pictures;
    std::vector<Sheet> Sheets;

    std::string Write() const;
    // Throws what is wrong with it.
    static BundleIndex Read(std::string_view text);
};

} // namespace engine
