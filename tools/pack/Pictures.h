#pragma once

#include "engine/assets/BundleIndex.h"
#include "tools/pack/Drawings.h"
#include "tools/pack/Image.h"

#include <optional>

namespace tools {

// A picture of a bundle, as its sources describe it.
struct Picture {
    std::string Key;
    Product product;
    // The name of the drawing that the picture is a part of. The pictures of a drawing share an atlas.
    std::string Drawing;
    // Without key and place in the atlas, which WriteBundle() adds.
    engine::BundleIndex::Picture Settings;
    engine::Filter filter = engine::Filter::Scaled;
    // The picture gets a texture of its own, so that it can be tiled.
    bool IsAlone = false;
    // Cells of the grid into which the product is cut.
    struct Cut {
        int Columns = 1, Rows = 1, Column = 0, Row = 0, Width = 1, Height = 1;
    } cut;
};

// Pictures under one key, in their order.
struct Sheet {
    std::string Key;
    std::vector<std::string> Pictures;
};

// Reads pictures from the lists of a bundle ("*.pictures.json").
class PictureReader {
public:
    PictureReader(Path content, const Drawings& drawings) : _content(std::move(content)), _drawings(drawings)
    {
    }

    void ReadList(const Path& file, Problems& problems);
    // Reads a list that isn't a file of its own. `file` is the file that it was made from, for relative names
    // and error messages.
    void ReadList(Json list, const Path& file, Problems& problems);
    // A drawing that no list describes.
    void ReadDrawing(const Path& file, Problems& problems);
    // Adds the pictures of a drawing that a script has made.
    void AddParts(const std::string& name, const Json& drawing, const std::string& place);

    std::vector<Picture> Pictures;
    std::vector<Sheet> Sheets;

private:
    struct Recipe;

    void ReadEntry(const std::string& key, const Json& settings, const Path& folder,
                   const std::string& place);
    void Add(const std::string& key, const std::string& recipe, const Json& settings, const Path& folder,
             const std::string& place, const Picture::Cut& cut = {});

    Recipe ReadRecipe(const std::string& text, const Path& folder, int height) const;
    Path FindDrawing(const std::string& name, const Path& folder) const;

    Path _content;
    const Drawings& _drawings;
};

} // namespace tools
