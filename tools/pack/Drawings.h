#pragma once

#include "tools/pack/Workshop.h"

#include <map>

namespace tools {

// What the code in the content's folder "drawings" draws. It runs once after each change there, and leaves
// files in the workshop that are named after their content.
class Drawings {
public:
    Drawings(Path content, const Workshop& workshop) : _content(std::move(content)), _workshop(workshop) {}

    void Draw(Problems& problems);

    // Its pictures and how they make up a template, as tools/pictures/kit/game.py describes them. Throws
    // where nothing of that name is drawn.
    Json Get(const std::string& name) const;
    // All of it as one drawing, in its first pose where none is named.
    Path GetWhole(const std::string& name, const std::string& pose) const;
    Path FileOf(const std::string& name) const { return _workshop.Folder() / name; }

private:
    std::string HashOf(const std::vector<Path>& drawings) const;

    Path _content;
    const Workshop& _workshop;
    // By the drawing's name.
    std::map<std::string, std::string> _files;
};

} // namespace tools
