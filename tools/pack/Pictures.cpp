/*
 * Turns picture lists, single drawings and the parts of script-made drawings into Picture entries,
 * each with a hash of its sources and a function that makes the pixels later. A list entry passes
 * from ReadList through ReadEntry to Add, where ReadRecipe finds the drawing and checks its steps.
 * The results gather in Pictures and Sheets, and ReadDrawing looks there for keys already taken,
 * so lists have to be read before loose drawings. Making an SVG picture runs its change scripts,
 * rasterizes it larger than needed, averages it down and writes QOI.
 */
#include "tools/pack/Pictures.h"

#include <algorithm>
#include <array>
#include <regex>
#include <sstream>
#include <unistd.h>

namespace tools {

namespace {

const Path scripts = Path(TOOLS_FOLDER) / "pictures";
// Change this whenever the same sources give other pixels, so that all pictures are made anew.
constexpr std::string_view manner = "2";
// Within the content folder.
constexpr std::string_view pictureSet = "node_modules/fluentui-emoji/icons/modern";

// Empty pieces are dropped, so repeated borders count as one and an empty text gives an empty
// list. Callers that take at(0) of that list get an exception.
std::vector<std::string> Split(const std::string& text, char border)
{
    std::vector<std::string> parts;
    std::istringstream stream(text);
    for (std::string part; std::getline(stream, part, border);)
        if (!part.empty())
            parts.push_back(part);
    return parts;
}

// A step is the name of its script, with settings behind it.
Path ScriptOf(const std::string& step)
{
    return scripts / "changes" / (Split(step, ' ').at(0) + ".py");
}

// The extra arguments set the size; without them the drawing keeps its own. The PNG in between is
// named after the result, so runs for different results don't overwrite each other's pixels.
Image Rasterize(const Path& drawing, const Path& result, const std::vector<std::string>& size)
{
    const Path pixels = result.string() + ".png";
    std::vector<std::string> command{"rsvg-convert", "--unlimited", "--output", pixels, drawing};
    command.insert(command.end(), size.begin(), size.end());
    // Many run at once, so none needs threads of its own; and where the memory of one layer is kept for the
    // next, it takes half the time.
    Run(command, {"RAYON_NUM_THREADS=1", "MALLOC_MMAP_THRESHOLD_=2000000000",
                  "MALLOC_TRIM_THRESHOLD_=2000000000", "MALLOC_TOP_PAD_=64000000"});
    Image image = Image::FromPng(pixels);
    std::filesystem::remove(pixels);
    return image;
}

// The drawing scripts draw at twice the final size.
void MakeDrawn(const Path& drawing, const Path& result)
{
    WriteFile(result, Rasterize(drawing, result, {}).Halved().ToQoi());
}

// Throws unless the value is an array of exactly this length, so callers can index the result
// freely.
std::vector<float> ReadNumbers(const Json& json, const std::string& what, std::size_t count)
{
    if (!json.is_array() || json.size() != count)
        throw std::runtime_error("'" + what + "' has " + std::to_string(count) + " numbers");
    return json.get<std::vector<float>>();
}

// Settings that are absent leave the picture's defaults as they are. An unknown key throws, so a
// misspelt one can't pass unnoticed; "from", "height" and "grid" are let through because ReadEntry
// and Add use them.
void ReadSettings(const Json& settings, Picture& picture)
{
    engine::BundleIndex::Picture& sprite = picture.Settings;
    for (const auto& [key, value] : settings.items()) {
        if (key == "pixelsPerUnit") {
            sprite.PixelsPerUnit = value.get<float>();
        } else if (key == "pivot") {
            const std::vector<float> pivot = ReadNumbers(value, key, 2);
            sprite.PivotX = pivot[0];
            sprite.PivotY = pivot[1];
        } else if (key == "border") {
            // A single number stands for all four sides: 8 becomes 8, 8, 8, 8. An array is read as
            // left, bottom, right, top.
            const std::vector<float> border =
                value.is_number() ? std::vector<float>(4, value.get<float>()) : ReadNumbers(value, key, 4);
            sprite.Left = border[0];
            sprite.Bottom = border[1];
            sprite.Right = border[2];
            sprite.Top = border[3];
        } else if (key == "alone") {
            picture.IsAlone = value.get<bool>();
        } else if (key == "pixelated") {
            picture.filter = value.get<bool>() ? engine::Filter::Nearest : engine::Filter::Scaled;
        } else if (key != "from" && key != "height" && key != "grid") {
            throw std::runtime_error("there is no setting '" + key + "'");
        }
    }
}

// The names of the pictures that the step "furnish" puts into a drawing.
std::vector<std::string> FurnitureOf(const Path& drawing)
{
    // Static, so that the expression is compiled only once. It also matches "xlink:href", and a
    // tag may run over several lines.
    static const std::regex image(R"(<image\b[^>]*\bhref=["']([^"']+))");
    // The matches point into this text, so it has to outlive the loop.
    const std::string text = ReadFile(drawing);
    std::vector<std::string> names;
    for (std::sregex_iterator found(text.begin(), text.end(), image), end; found != end; ++found)
        names.push_back((*found)[1]);
    return names;
}

} // namespace

// A drawing, the steps that change it, and its height in pixels; 0 leaves it as it was drawn.
struct PictureReader::Recipe {
    Path Content;
    Path Drawing;
    std::vector<std::string> Steps;
    int Height;
    // The hashes of the pictures that the step "furnish" adds.
    std::string Furniture;

    // Takes in the text of each step's script as well as the step with its settings, so editing
    // either gives a new hash. The order of the steps counts too.
    std::string Hash() const
    {
        std::string steps = Furniture;
        for (const std::string& step : Steps)
            steps += ReadFile(ScriptOf(step)) + step + '\n';
        return HashOf({manner, ReadFile(Drawing), steps, std::to_string(Height)});
    }

    void Make(const Path& result) const
    {
        // A PNG is only encoded anew; neither steps nor height are applied to it.
        if (Drawing.extension() == ".png") {
            WriteFile(result, Image::FromPng(Drawing).ToQoi());
            return;
        }
        Path drawing = Drawing;
        if (!Steps.empty()) {
            drawing = result.string() + ".svg";
            std::vector<std::string> command{"python3", "-B",    scripts / "change.py",
                                             Content,   Drawing, drawing};
            // Each step stays one argument, with its settings inside.
            command.insert(command.end(), Steps.begin(), Steps.end());
            Run(command);
        }
        // Drawn larger and averaged down, since filters leave edges in steps.
        const std::vector<std::string> size =
            Height > 0
                ? std::vector<std::string>{"--keep-aspect-ratio", "--height", std::to_string(4 * Height)}
                : std::vector<std::string>{"--zoom", "4"};
        // Two halvings undo the factor of four: a height of 64 is rasterized at 256, then goes to
        // 128 and 64.
        WriteFile(result, Rasterize(drawing, result, size).Halved().Halved().ToQoi());
        // The paths differ only if steps wrote a changed copy, so the source drawing is never
        // removed.
        if (drawing != Drawing)
            std::filesystem::remove(drawing);
    }
};

void PictureReader::ReadList(const Path& file, Problems& problems)
{
    problems.Catch("", [&] { ReadList(ReadJson(file), file, problems); });
}

// What stands beside "pictures" in the list holds for all its entries. The list is taken by value
// because "pictures" is cut out of it to leave just these common settings.
void PictureReader::ReadList(Json common, const Path& file, Problems& problems)
{
    problems.Catch("", [&] {
        const Json pictures = common.value("pictures", Json::object());
        common.erase("pictures");
        for (const auto& [key, entry] : pictures.items()) {
            const std::string place = file.string() + ": " + key;
            problems.Catch(place, [&, &key = key, &entry = entry] {
                Json settings = common;
                // The entry wins over the common settings, and a null in it removes one. A plain
                // string is short for "from": with a common height of 64, "set/tomato" becomes a
                // height of 64 and a "from" of "set/tomato".
                settings.merge_patch(entry.is_string() ? Json{{"from", entry}} : entry);
                ReadEntry(key, settings, file.parent_path(), place);
            });
        }
    });
}

// The file's stem serves as both key and recipe, so "jar.svg" is looked up again as "jar" in its
// own folder. A key that is already in Pictures is skipped.
void PictureReader::ReadDrawing(const Path& file, Problems& problems)
{
    const std::string key = file.stem();
    if (std::ranges::find(Pictures, key, &Picture::Key) == Pictures.end())
        problems.Catch(file, [&] { Add(key, key, Json::object(), file.parent_path(), file); });
}

void PictureReader::AddParts(const std::string& name, const Json& drawing, const std::string& place)
{
    for (const auto& [key, entry] : drawing.at("pictures").items()) {
        Json settings = entry;
        const std::string file = settings.at("drawing").get<std::string>();
        // The six numbers follow the order of Picture::Cut: columns, rows, column, row, width,
        // height.
        const auto cut = settings.at("cut").get<std::array<int, 6>>();
        // Both are taken out because ReadSettings throws on keys it doesn't know.
        settings.erase("drawing");
        settings.erase("cut");
        // The hash holds the name of the drawn file, not its content, so a changed drawing counts
        // as new only under another name. The cut isn't part of it either: parts of one file have
        // the same hash.
        Picture picture{
            .Key = key,
            .product = {.Hash = HashOf({"drawn", manner, file}),
                        .Place = place,
                        .Make = [drawing = _drawings.FileOf(file)](
                                    const Path& result) { MakeDrawn(drawing, result); }},
            .Drawing = name,
            .cut = {cut[0], cut[1], cut[2], cut[3], cut[4], cut[5]}
        };
        ReadSettings(settings, picture);
        Pictures.push_back(std::move(picture));
    }
    if (drawing.contains("sheet"))
        Sheets.push_back({.Key = name, .Pictures = drawing["sheet"]});
}

// "set/tomato" is a picture of the set, "drawings/jar" lies in the content folder, "jar" beside its list.
// What code draws may have a pose: "drawings/box 2_left".
Path PictureReader::FindDrawing(const std::string& name, const Path& folder) const
{
    const std::vector<std::string> words = Split(name, ' ');
    const std::string& file = words.at(0);
    const Path base = file.starts_with("set/")              ? _content / pictureSet / file.substr(4)
                      : file.find('/') != std::string::npos ? _content / file
                                                            : folder / file;
    // The ending is appended, so names are written without it. An SVG wins over a PNG of the same
    // name, and a file on disk wins over a drawing made by code.
    for (const char* ending : {".svg", ".png"})
        if (Path found = base.string() + ending; std::filesystem::exists(found))
            return found;
    if (!file.starts_with("drawings/"))
        throw std::runtime_error("there is no drawing '" + file + "'");
    // "drawings/box 2_left" asks for "box" in the pose "2_left"; without a second word the pose is
    // empty.
    return _drawings.GetWhole(file.substr(9), words.size() > 1 ? words[1] : "");
}

// Without "from", the key itself names the drawing. With "grid", one entry becomes a picture for
// each cell and a sheet that lists them.
void PictureReader::ReadEntry(const std::string& key, const Json& settings, const Path& folder,
                              const std::string& place)
{
    const std::string from = settings.value("from", key);
    if (!settings.contains("grid")) {
        Add(key, from, settings, folder, place);
        return;
    }
    Sheet sheet{.Key = key, .Pictures = {}};
    const std::vector<float> size = ReadNumbers(settings["grid"], "grid", 2);
    Picture::Cut cut{.Columns = static_cast<int>(size[0]), .Rows = static_cast<int>(size[1])};
    // Cells are numbered from 1, row by row: with a grid of 3 columns and 2 rows, "walk" gives
    // "walk_1" to "walk_3" in the first row and "walk_4" to "walk_6" in the second.
    for (cut.Row = 0; cut.Row < cut.Rows; ++cut.Row)
        for (cut.Column = 0; cut.Column < cut.Columns; ++cut.Column) {
            sheet.Pictures.push_back(key + "_" + std::to_string(sheet.Pictures.size() + 1));
            Add(sheet.Pictures.back(), from, settings, folder, place, cut);
        }
    // Added last, so a sheet appears only once all its pictures have been read.
    Sheets.push_back(std::move(sheet));
}

// The text is a drawing followed by steps, parted by "|": "jar | furnish" is the drawing "jar"
// with one step. Spaces around the bar do no harm, since names are split at spaces again. A
// missing drawing or script throws here, before Hash() reads them.
PictureReader::Recipe PictureReader::ReadRecipe(const std::string& text, const Path& folder, int height) const
{
    const std::vector<std::string> parts = Split(text, '|');
    if (parts.empty())
        throw std::runtime_error("it names no drawing");
    Recipe recipe{
        .Content = _content,
        .Drawing = FindDrawing(parts[0], folder),
        .Steps = {parts.begin() + 1, parts.end()},
        .Height = height,
        .Furniture = {}
    };
    for (const std::string& step : recipe.Steps) {
        if (!std::filesystem::exists(ScriptOf(step)))
            throw std::runtime_error("there is no step '" + step + "'");
        if (Split(step, ' ').at(0) == "furnish")
            // A drawing may name a picture of the set without its folder.
            for (const std::string& name : FurnitureOf(recipe.Drawing))
                recipe.Furniture += ReadRecipe(name, _content / pictureSet, 0).Hash();
    }
    return recipe;
}

// The recipe is copied into Make, which can therefore run long after this call. The picture is
// stored only after its settings were read, so a bad setting leaves no half-read entry behind.
void PictureReader::Add(const std::string& key, const std::string& text, const Json& settings,
                        const Path& folder, const std::string& place, const Picture::Cut& cut)
{
    const Recipe recipe = ReadRecipe(text, folder, settings.value("height", 0));
    Picture picture{
        .Key = key,
        .product = {.Hash = recipe.Hash(),
                    .Place = place,
                    .Make = [recipe](const Path& result) { recipe.Make(result); }},
        .cut = cut
    };
    ReadSettings(settings, picture);
    Pictures.push_back(std::move(picture));
}

} // namespace tools
