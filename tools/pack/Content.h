#pragma once

#include "tools/pack/Drawings.h"
#include "tools/pack/Pictures.h"

#include <optional>

namespace tools {

class Obstacles;

// The number of the obstacle with that name; nothing if the game has none.
using FindObstacle = std::function<std::optional<int>(std::string_view name)>;

// A file of a bundle that is no picture.
struct ContentFile {
    std::string Name;
    std::string Content;
    // Set if the file is still to be generated, like a sound. Else Content holds it.
    std::optional<Product> product;
};

// How a bundle comes to the player: with the game for good, with the game and later anew from the server, or
// from the server only.
enum class Delivery { Shipped, Updated, Downloaded };

struct ContentBundle {
    std::string Name;
    Delivery delivery = Delivery::Shipped;
    // Left out of what players get.
    bool IsForDevelopers = false;
    std::vector<Picture> Pictures;
    std::vector<Sheet> Sheets;
    std::vector<ContentFile> Files;
    // Templates and animations that the drawing scripts generate, by their keys.
    std::map<std::string, Json> Drawn;

    // Changes with anything that goes into the bundle.
    std::string Hash() const;
};

// Everything in the content folder, ready to be packed.
class ContentReader {
public:
    // The synthesizer is the program that makes the sounds.
    ContentReader(Path content, Path synthesizer, const Workshop& workshop, FindObstacle findObstacle);

    std::vector<ContentBundle> Read(Problems& problems);

private:
    // The files of each bundle. Those in a folder "for_common" of any bundle belong to the bundle "common".
    std::map<std::string, std::vector<Path>> FindFiles(Problems& problems) const;
    void ReadBundle(const std::vector<Path>& files, const Obstacles& obstacles, ContentBundle& bundle,
                    Problems& problems);
    void ReadOther(const Path& file, ContentBundle& bundle);
    void ReadSettings(const Path& file, ContentBundle& bundle);
    void ReadSounds(const Path& file, ContentBundle& bundle);
    void ReadDrawings(const Path& file, ContentBundle& bundle, PictureReader& pictures, Problems& problems);
    static void AddFile(const Path& source, const std::string& name, ContentBundle& bundle);

    Path _content;
    Path _synthesizer;
    // For each sound a hash of all that it comes from.
    std::map<std::string, std::string> _soundHashes;
    Drawings _drawings;
    FindObstacle _findObstacle;
};

} // namespace tools
