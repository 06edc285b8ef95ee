#pragma once

#include "tools/pack/Workshop.h"

#include <map>

namespace tools {

// Runs the code in the content's folder "drawings" once after each change there. The code leaves files in the
// workshop that are named after their content.
class Drawings {
public:
    Drawings(Path content, const Workshop& workshop) : _content(std::move(content)), _workshop(workshop) {}

    void Draw(Problems& problems);

    // The drawing's pictures and how they make up a template, as tools/pictures/kit/game.py describes them.
    // Throws if nothing of that name is drawn.
    Json Get(const std::string& name) const;
    // The file with the whole drawing as one picture. An empty pose stands for the first one.
    Path GetWhole(const std::string& name, const std::string& pose) const;
    Path FileOf(const std::string& name) const { return _workshop.Folder() / name; }

private:
    std::string HashOf(const std::vector<Path>& drawings) const;

    Path _content;
    const Workshop& _workshop;
    // The names of the workshop's files, by the drawing's name.
    std::map<std::string, std::string> _files;
};

} // namespace tools
