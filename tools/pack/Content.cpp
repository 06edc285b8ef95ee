/*
 * Reads the content folder into bundles that can be hashed and packed. ContentReader::Read has the
 * drawing scripts run, assigns each file to its bundle and lets ReadBundle sort the files by their
 * endings into pictures, drawings, settings, sounds and others. Sounds and music become products,
 * recipes with a hash that are carried out later, while other files are read at once. Checks and
 * steps that need all bundles, such as finding repeated keys and expanding templates, come at the
 * end.
 */
#include "tools/pack/Content.h"

#include "engine/animation/Animation.h"
#include "engine/assets/AssetType.h"
#include "engine/data/Json.h"
#include "engine/scene/Template.h"
#include "engine/scene/TemplateExpander.h"
#include "tools/pack/Obstacles.h"

#include <algorithm>
#include <sstream>
#include <unistd.h>

namespace tools {

using engine::Animation;
using engine::AssetType;
using engine::TagOf;
using engine::Template;

namespace {

const Path soundFolder = Path(TOOLS_FOLDER) / "sound";
const Path musicScript = soundFolder / "music.sh";

// A sound comes from the file that has its recipe and from those that all recipes use. The synthesizer itself
// differs from build to build, though its sounds stay the same.
std::map<std::string, std::string> HashSounds(const Path& synthesizer, const Path& folder)
{
    std::filesystem::create_directories(folder);
    // The process number keeps packers that share this folder from overwriting each other's list.
    const Path listFile = folder / ("sounds." + std::to_string(getpid()));
    Run({synthesizer, "--list", listFile});
    std::istringstream list(ReadFile(listFile));
    std::filesystem::remove(listFile);

    std::string common;
    for (const char* const file : {"Instruments.cpp", "Instruments.h", "Recipes.h", "Synthesizer.cpp"})
        common += ReadFile(soundFolder / file);
    // `sources` holds one hash for each recipe file, so that a file with many sounds is read once.
    // A change to it gives all its sounds new hashes, while a change to a common file does so for
    // all sounds.
    std::map<std::string, std::string> sounds, sources;
    for (std::string name, source; list >> name >> source;) {
        std::string& hash = sources[source];
        if (hash.empty())
            hash = HashOf({common, ReadFile(soundFolder / source)});
        // The name tells apart sounds that come from the same file.
        sounds[name] = HashOf({hash, name});
    }
    return sounds;
}

// Throws where nothing would read it.
void Add(ContentFile file, ContentBundle& bundle)
{
    // KeyOf() and CanUseOthers() use the type of a file without testing for null, so files without
    // one must not get into a bundle.
    if (AssetType::OfFile(file.Name) == nullptr)
        throw std::runtime_error(bundle.Name + "/" + file.Name + ": nothing reads files of this kind");
    bundle.Files.push_back(std::move(file));
}

Delivery ReadDelivery(const std::string& text)
{
    const std::map<std::string, Delivery> deliveries{
        {"shipped",    Delivery::Shipped   },
        {"updated",    Delivery::Updated   },
        {"downloaded", Delivery::Downloaded}
    };
    if (const auto found = deliveries.find(text); found != deliveries.end())
        return found->second;
    throw std::runtime_error("a bundle is shipped, updated or downloaded, not '" + text + "'");
}

// Templates and animations can be built from others, so only they go through ExpandTemplates().
bool CanUseOthers(const ContentFile& file)
{
    const engine::TypeTag tag = AssetType::OfFile(file.Name)->Tag;
    return tag == TagOf<Template>() || tag == TagOf<Animation>();
}

bool IsObstacle(const Path& file)
{
    return file.string().ends_with(".obstacle.json");
}

std::string KeyOf(const ContentFile& file)
{
    return std::string(AssetType::OfFile(file.Name)->KeyOf(file.Name));
}

// All bundles and all kinds share one set of keys: a picture "coin" in one bundle clashes with a
// sheet or a sound "coin" in another, and also within the same bundle. Each repetition is reported
// together with the bundle that had the key first.
void FindRepeatedKeys(const std::vector<ContentBundle>& bundles, Problems& problems)
{
    std::map<std::string, std::string> owners;
    for (const ContentBundle& bundle : bundles) {
        const auto add = [&](const std::string& key) {
            const auto [owner, isNew] = owners.emplace(key, bundle.Name);
            if (!isNew)
                problems.Add("'" + key + "' comes twice: in " + owner->second + " and in " + bundle.Name);
            if (!engine::IsAssetName(key))
                problems.Add(bundle.Name + ": '" + key + "' has to be letters, digits and underscores");
        };
        for (const Picture& picture : bundle.Pictures)
            add(picture.Key);
        for (const Sheet& sheet : bundle.Sheets)
            add(sheet.Key);
        for (const ContentFile& file : bundle.Files)
            add(KeyOf(file));
    }
}

// Adds drawn templates and clips, except where a file of the same name exists.
void AddDrawn(ContentBundle& bundle)
{
    // Call this when all other files are in the bundle, or a drawn one would be added beside a
    // file with its key. The content tells the kind: with "clips" it is an animation, else a
    // template.
    for (const auto& [key, content] : bundle.Drawn)
        if (std::ranges::find(bundle.Files, key, KeyOf) == bundle.Files.end())
            bundle.Files.push_back({.Name = key + (content.contains("clips") ? ".animation.json" : ".json"),
                                    .Content = content.dump()});
}

void ExpandTemplates(std::vector<ContentBundle>& bundles, Problems& problems)
{
    // Collects everything before it expands anything, since a template may use one from a later
    // bundle. The map keeps the unexpanded versions, so the order of expansion doesn't matter.
    // Drawn content is also there as "drawings/" and its key, which reaches it even where a file
    // has replaced it.
    std::map<std::string, Json> templates;
    for (const ContentBundle& bundle : bundles) {
        for (const auto& [key, content] : bundle.Drawn)
            templates.emplace("drawings/" + key, content);
        for (const ContentFile& file : bundle.Files)
            if (CanUseOthers(file))
                templates.emplace(KeyOf(file), Json::parse(file.Content));
    }
    for (ContentBundle& bundle : bundles)
        for (ContentFile& file : bundle.Files)
            if (CanUseOthers(file))
                problems.Catch(bundle.Name + "/" + file.Name, [&] {
                    file.Content = engine::TemplateExpander(templates).Expand(KeyOf(file)).dump();
                });
}

} // namespace

// Call this on bundles that Read() has returned, as the contents of templates change until its
// end. Products count by their hashes, so they needn't be made yet. The version that WriteBundle()
// writes into the index is not included.
std::string ContentBundle::Hash() const
{
    // Raise this number whenever the same sources give another archive, so that all bundles are packed anew.
    std::string all = "2";
    // The line break after each part keeps "ab", "c" apart from "a", "bc".
    const auto add = [&](const auto&... parts) { ((all += parts, all += '\n'), ...); };
    for (const Picture& picture : Pictures) {
        add(picture.Key, picture.product.Hash, engine::ToJson(picture.Settings),
            Json{picture.filter, picture.IsAlone, picture.cut.Columns, picture.cut.Rows, picture.cut.Column,
                 picture.cut.Row, picture.cut.Width, picture.cut.Height}
                .dump());
    }
    for (const Sheet& sheet : Sheets)
        add(sheet.Key, Json(sheet.Pictures).dump());
    for (const ContentFile& file : Files)
        add(file.Name, file.product ? file.product->Hash : HashOf({file.Content}));
    return HashOf({all});
}

// _drawings is built from _content, not from the parameter, which has been moved from by then. So
// _content has to stay declared before _drawings.
ContentReader::ContentReader(Path content, Path synthesizer, const Workshop& workshop,
                             FindObstacle findObstacle)
    : _content(std::move(content)), _synthesizer(std::move(synthesizer)), _drawings(_content, workshop),
      _findObstacle(std::move(findObstacle))
{
    // Without a synthesizer no sound is known, and ReadSounds() rejects each name.
    if (!_synthesizer.empty())
        _soundHashes = HashSounds(_synthesizer, workshop.Folder());
}

std::vector<ContentBundle> ContentReader::Read(Problems& problems)
{
    // The bundles take parts, templates and clips from the drawings. After a problem here, or one
    // that was noted before the call, nothing is read.
    _drawings.Draw(problems);
    if (!problems.IsEmpty())
        return {};
    const std::map<std::string, std::vector<Path>> files = FindFiles(problems);
    // Obstacle files are gathered from all bundles first, because each bundle is then read with
    // the complete set.
    std::vector<Path> obstacleFiles;
    for (const auto& [name, itsFiles] : files)
        std::ranges::copy_if(itsFiles, std::back_inserter(obstacleFiles), IsObstacle);
    const Obstacles obstacles(obstacleFiles, _findObstacle, problems);
    std::vector<ContentBundle> bundles;
    // The map is sorted, so the bundles come in the order of their names and not in that of the
    // file system.
    for (const auto& [name, itsFiles] : files) {
        ContentBundle& bundle = bundles.emplace_back(ContentBundle{.Name = name});
        if (!engine::IsAssetName(name))
            problems.Add((_content / "bundles" / name).string() +
                         ": a bundle's name has to be letters, digits and underscores");
        ReadBundle(itsFiles, obstacles, bundle, problems);
    }
    FindRepeatedKeys(bundles, problems);
    ExpandTemplates(bundles, problems);
    return bundles;
}

// Creates an entry for each bundle before it assigns files, so a "for_" folder can name any
// bundle, whichever comes first. The second loop adds no entries to the map that it walks through.
std::map<std::string, std::vector<Path>> ContentReader::FindFiles(Problems& problems) const
{
    std::map<std::string, std::vector<Path>> files;
    for (const auto& entry : std::filesystem::directory_iterator(_content / "bundles"))
        if (entry.is_directory())
            files[entry.path().filename()];
    for (const auto& [name, own] : files)
        for (const Path& file : FilesIn(_content / "bundles" / name)) {
            // Only the folder directly around the file counts: bundles/shop/for_common/coin.png
            // goes to "common", but bundles/shop/for_common/old/coin.png stays in "shop". A
            // bundle's own name is always found, so the message below concerns "for_" folders
            // alone.
            const std::string folder = file.parent_path().filename();
            const auto owner = files.find(folder.starts_with("for_") ? folder.substr(4) : name);
            if (owner != files.end())
                owner->second.push_back(file);
            else
                problems.Add(file.string() + ": there is no bundle '" + folder.substr(4) + "'");
        }
    return files;
}

void ContentReader::ReadBundle(const std::vector<Path>& files, const Obstacles& obstacles,
                               ContentBundle& bundle, Problems& problems)
{
    // Collects the pictures of this bundle alone. Lists and drawings are read in a first loop,
    // ahead of picture files and whatever the order of the files.
    PictureReader pictures(_content, _drawings);
    for (const Path& file : files)
        if (file.string().ends_with(".pictures.json"))
            pictures.ReadList(file, problems);
        else if (file.string().ends_with(".drawings.json"))
            ReadDrawings(file, bundle, pictures, problems);
    for (const Path& file : files) {
        const std::string name = file.filename();
        // The first loop has read the lists and drawings, `obstacles` has the obstacle files, and
        // .md files are not packed.
        if (name.ends_with(".pictures.json") || name.ends_with(".drawings.json") || name.ends_with(".md") ||
            IsObstacle(file))
            continue;
        if (name.ends_with(".svg") || name.ends_with(".png"))
            pictures.ReadDrawing(file, problems);
        else
            problems.Catch("", [&] { ReadOther(file, bundle); });
    }
    // AddDrawn() has to follow everything that may add files. The reader's pictures are moved out
    // last, since the steps before still use it.
    obstacles.AddTo(bundle, pictures, problems);
    AddDrawn(bundle);
    bundle.Pictures = std::move(pictures.Pictures);
    bundle.Sheets = std::move(pictures.Sheets);
}

// The handler covers the whole function and puts the file's name before errors about JSON values.
// Other exceptions pass through as they are.
void ContentReader::ReadOther(const Path& file, ContentBundle& bundle)
try {
    const std::string name = file.filename();
    if (name == "bundle.json")
        ReadSettings(file, bundle);
    else if (name.ends_with(".sounds.json"))
        ReadSounds(file, bundle);
    else
        AddFile(file, name, bundle);
} catch (const Json::exception& error) {
    // A value of the wrong kind.
    throw std::runtime_error(file.string() + ": " + error.what());
}

// An unknown key is an error, so a misspelt setting doesn't go unnoticed. "files" maps names in
// the bundle to paths that start from the content folder, which lets a bundle take in files from
// outside its own folder.
void ContentReader::ReadSettings(const Path& file, ContentBundle& bundle)
{
    const Json settings = ReadJson(file);
    for (const auto& [key, value] : settings.items()) {
        if (key == "delivery")
            bundle.delivery = ReadDelivery(value.get<std::string>());
        else if (key == "developers")
            bundle.IsForDevelopers = value.get<bool>();
        else if (key == "files")
            for (const auto& [name, source] : value.items())
                AddFile(_content / source.get<std::string>(), name, bundle);
        else
            throw std::runtime_error(file.string() + ": there is no setting '" + key + "'");
    }
}

void ContentReader::ReadSounds(const Path& file, ContentBundle& bundle)
{
    for (const Json& sound : ReadJson(file)) {
        const std::string name = sound.get<std::string>();
        const auto hash = _soundHashes.find(name);
        if (hash == _soundHashes.end())
            throw std::runtime_error(file.string() + ": there is no sound '" + name +
                                     "'; add it to tools/sound/ObstacleSounds.cpp or another file there");
        // This runs later, when the workshop makes the product, so it holds copies of the path and
        // the name.
        const auto make = [synthesizer = _synthesizer, name](const Path& result) {
            Run({synthesizer, name, result});
        };
        Product product{hash->second, file.string() + ": " + name, make};
        Add({.Name = name + ".wav", .product = std::move(product)}, bundle);
    }
}

void ContentReader::ReadDrawings(const Path& file, ContentBundle& bundle, PictureReader& pictures,
                                 Problems& problems)
{
    // The outer Catch() is for a list that can't be read, the inner one for a single entry, so
    // that each failing drawing is reported under its own name.
    problems.Catch("", [&] {
        for (const Json& entry : ReadJson(file)) {
            const std::string name = entry.get<std::string>(), place = file.string() + ": " + name;
            problems.Catch(place, [&] {
                const Json drawing = _drawings.Get(name);
                pictures.AddParts(name, drawing, place);
                // A drawing "door" can give a template "door" and an animation "door_clips".
                // AddDrawn() turns them into files once the whole bundle is read.
                if (drawing.contains("template"))
                    bundle.Drawn.emplace(name, drawing["template"]);
                if (drawing.contains("clips"))
                    bundle.Drawn.emplace(name + "_clips", Json{
                                                              {"clips", drawing["clips"]}
                    });
            });
        }
    });
}

void ContentReader::AddFile(const Path& source, const std::string& name, ContentBundle& bundle)
{
    // Music is made from its score by the script. Both are hashed, so a change to either gives a
    // new product.
    if (name.ends_with(".abc")) {
        const auto make = [source](const Path& result) { Run({"sh", musicScript, source, result}); };
        Product product{HashOf({ReadFile(source), ReadFile(musicScript)}), source, make};
        Add({.Name = source.stem().string() + ".ogg", .product = std::move(product)}, bundle);
        return;
    }
    // JSON is parsed and written out again, so indentation and line breaks reach neither the
    // archive nor the bundle's hash.
    Add({.Name = name, .Content = name.ends_with(".json") ? ReadJson(source).dump() : ReadFile(source)},
        bundle);
}

} // namespace tools
