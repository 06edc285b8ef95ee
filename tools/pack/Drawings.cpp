/*
 * Runs the Python program that draws pictures from code and answers lookups in the index it
 * leaves. Draw has to come before Get and GetWhole, because they find only names in the map that
 * Draw fills from its product. The product's key covers the drawings, the scripts and the package
 * lock, so a change in one of them asks the workshop for a new product.
 */
#include "tools/pack/Drawings.h"

#include <algorithm>

namespace tools {

namespace {

const Path scripts = Path(TOOLS_FOLDER) / "pictures";

} // namespace

void Drawings::Draw(Problems& problems)
{
    const Path folder = _content / "drawings";
    const std::vector<Path> sources = FilesIn(folder);
    if (std::ranges::none_of(sources, [](const Path& file) { return file.extension() == ".py"; }))
        return;
    // With -B Python leaves no .pyc files among the scripts, where HashOf would count them and
    // give another hash after the first run.
    const Product list{.Hash = HashOf(sources), .Place = folder, .Make = [&](const Path& result) {
                           Run({"python3", "-B", scripts / "draw.py", _content, _workshop.Folder(), result});
                       }};
    _workshop.Make({&list}, problems);
    if (problems.IsEmpty())
        _files = Json::parse(_workshop.Get(list)).get<std::map<std::string, std::string>>();
}

Json Drawings::Get(const std::string& name) const
{
    const auto found = _files.find(name);
    if (found == _files.end())
        throw std::runtime_error("there is no drawing 'drawings/" + name + "'");
    return Json::parse(ReadFile(FileOf(found->second)));
}

Path Drawings::GetWhole(const std::string& name, const std::string& pose) const
{
    const Json poses = Get(name).at("whole");
    if (!poses.contains(pose))
        throw std::runtime_error("'" + name + "' has no pose '" + pose + "'");
    return FileOf(poses[pose].get<std::string>());
}

std::string Drawings::HashOf(const std::vector<Path>& drawings) const
{
    std::string all;
    const auto add = [&](const Path& file) {
        if (file.extension() == ".md")
            return;
        // The folder isn't part of the hash, just the file's own name, its content and its place
        // in the order.
        all += file.filename().string() + tools::HashOf({ReadFile(file)});
    };
    std::ranges::for_each(drawings, add);
    std::ranges::for_each(FilesIn(scripts), add);
    // Parts of drawings come from the picture set.
    if (const Path packages = _content / "package-lock.json"; std::filesystem::exists(packages))
        add(packages);
    return tools::HashOf({all});
}

} // namespace tools
