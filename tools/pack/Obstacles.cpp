/*
 * Reads what obstacles tell about themselves and puts it into the two bundles that show it. The
 * constructor reads and checks the files, each within Catch, so that a broken one becomes a
 * problem and the others are still read. AddTo then hands the pictures to the reader and merges
 * names, levels and texts into lists of the bundle. It relies on the keys that Read has made sure
 * of.
 */
#include "tools/pack/Obstacles.h"

#include <algorithm>

namespace tools {

namespace {

// Adds entries to a list of the bundle, which may have others of its own.
void AddTo(ContentBundle& bundle, const std::string& name, const Json& entries)
{
    const auto found = std::ranges::find(bundle.Files, name, &ContentFile::Name);
    if (found == bundle.Files.end()) {
        bundle.Files.push_back({.Name = name, .Content = entries.dump()});
        return;
    }
    // The bundle's own entries stay, except where an added one has the same key and replaces it.
    Json list = Json::parse(found->Content);
    list.update(entries);
    found->Content = list.dump();
}

} // namespace

Obstacles::Obstacles(const std::vector<Path>& files, const FindObstacle& find, Problems& problems)
{
    for (const Path& file : files)
        problems.Catch(file, [&] { _all.push_back(Read(file, find)); });
}

Obstacles::Obstacle Obstacles::Read(const Path& file, const FindObstacle& find)
{
    const std::string fileName = file.filename();
    Obstacle obstacle{
        .File = file, .Name = fileName.substr(0, fileName.find('.')), .Content = ReadJson(file)};
    // Without a function to look names up, no obstacle is known and each file is refused.
    const std::optional<int> id = find ? find(obstacle.Name) : std::nullopt;
    if (!id)
        throw std::runtime_error("there is no obstacle '" + obstacle.Name +
                                 "'; add it to game/board/data/ItemId.cpp");
    obstacle.Id = *id;
    for (const char* const key : {"icon", "name", "text"})
        if (!obstacle.Content.contains(key))
            throw std::runtime_error("'" + std::string(key) + "' is missing");
    // "level" and "portrait" may be missing, but a misspelled key is an error rather than being
    // ignored.
    for (const auto& [key, value] : obstacle.Content.items())
        if (key != "level" && key != "icon" && key != "portrait" && key != "name" && key != "text")
            throw std::runtime_error("there is no setting '" + key + "'");
    return obstacle;
}

void Obstacles::AddTo(ContentBundle& bundle, PictureReader& pictures, Problems& problems) const
{
    // 160 pixels are a cell of the board.
    const bool isCommon = bundle.Name == "common", isForLevels = bundle.Name == "gameplay_common";
    // The height over the pixels per unit gives the size in the game: 160 / 160 is 1 unit for a
    // goal, 320 / 100 is 3.2 units for an introduction.
    const int height = isCommon ? 160 : 320;
    const std::string prefix = isCommon ? "goal_" : "next_";
    if (!isCommon && !isForLevels)
        return;
    Json icons = Json::object(), levels = Json::object(), texts = Json::object();
    for (const auto& [file, name, id, content] : _all) {
        // Access by key to a constant object needs the key to be there, which Read has checked.
        const Json& icon = content["icon"];
        pictures.ReadList(
            {
                {"height",        height                                                              },
                {"pixelsPerUnit", isCommon ? 160 : 100                                                },
                {"pictures",      {{prefix + name, isCommon ? icon : content.value("portrait", icon)}}}
        },
            file, problems);
        icons[name] = prefix + name;
        if (content.contains("level"))
            levels[name] = content["level"];
        // The texts go by number, not by name: an obstacle with the id 72 gets "item_name_72" and
        // "tutorial_new_item_72".
        texts["item_name_" + std::to_string(id)] = content["name"];
        texts["tutorial_new_item_" + std::to_string(id)] = content["text"];
    }
    if (_all.empty())
        return;
    // The loop gathers all three lists for either bundle, but each takes just its own two. The
    // prefix tools:: is needed because the member AddTo hides the function above.
    if (isCommon) {
        tools::AddTo(bundle, "goal_icons.goals.json", icons);
        tools::AddTo(bundle, "gameplay_obstacles.obstacles.json", levels);
    } else {
        tools::AddTo(bundle, "next_item_icons.goals.json", icons);
        tools::AddTo(bundle, "obstacles.texts.json", texts);
    }
}

} // namespace tools
