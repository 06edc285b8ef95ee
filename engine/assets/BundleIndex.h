#pragma once

#include "engine/data/Record.h"
#include "engine/graphics/Texture.h"

namespace engine {

// The index of a bundle's pictures: the archive's entry "index.json". All other assets are files of their
// own.
struct BundleIndex {
    static constexpr const char* FileName = "index.json";

    struct Atlas {
        std::string File = column("file");
        int Width = column("width");
        int Height = column("height");
        Filter filter = column("filter", Filter::Scaled);
    };
    // A picture's place in its atlas, in pixels from the atlas' top left, and the settings of its Sprite.
    struct Picture {
        std::string Key = column("key");
        int Atlas = column("atlas");
        int X = column("x");
        int Y = column("y");
        int Width = column("width");
        int Height = column("height");
        float PivotX = column("pivotX", 0.5f);
        float PivotY = column("pivotY", 0.5f);
        float Left = column("left");
        float Bottom = column("bottom");
        float Right = column("right");
        float Top = column("top");
        float PixelsPerUnit = column("pixelsPerUnit", 100.0f);
    };
    struct Sheet {
        std::string Key = column("key");
        std::vector<std::string> Pictures = column("pictures");
    };

    // Grows with every change of the content.
    int Version = column("version");
    std::vector<Atlas> Atlases = column("atlases");
    std::vector<Picture> Pictures = column("pictures");
    std::vector<Sheet> Sheets = column("sheets");
};

} // namespace engine
