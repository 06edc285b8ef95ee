#include "tools/pack/Pictures.h"

#include <algorithm>
#include <sstream>
#include <unistd.h>

namespace tools {

namespace {

const Path scripts = Path(TOOLS_FOLDER) / "pictures";
// Changes whenever the same sources give other pixels.
constexpr std::string_view manner = "2";

std::vector<std::string> Split(const std::string& text, char border)
{
    std::vector<std::string> parts;
    std::istringstream stream(text);
    for (std::string part; std::getline(stream, part, border);)
        if (!part.empty())
            parts.push_back(part);
    return parts;
}

// "set/tomato" is a picture of the set, "drawings/jar" lies in the content folder, "jar" beside its list.
Path FindDrawing(const std::string& name, const Path& content, const Path& folder)
{
    const Path base = name.starts_with("set/")
                          ? content / "node_modules/fluentui-emoji/icons/modern" / name.substr(4)
                      : name.find('/') != std::string::npos ? content / name
                                                            : folder / name;
    for (const char* ending : {".svg", ".png"})
        if (Path file = base.string() + ending; std::filesystem::exists(file))
            return file;
    throw std::runtime_error("there is no drawing '" + name + "'");
}

// A drawing, the scripts that change it, and its height in pixels; 0 leaves it as it was drawn.
struct Recipe {
    Path Drawing;
    std::vector<std::vector<std::string>> Steps;
    int Height;

    std::string Hash() const
    {
        std::string steps;
        for (const std::vector<std::string>& step : Steps) {
            steps += ReadFile(step[0]);
            for (std::size_t i = 1; i < step.size(); ++i)
                steps += step[i] + '\n';
        }
        return HashOf({manner, ReadFile(Drawing), steps, std::to_string(Height)});
    }

    void Make(const Path& result) const
    {
        if (Drawing.extension() == ".png") {
            WriteFile(result, Image::FromPng(Drawing).ToQoi());
            return;
        }
        Path drawing = Drawing;
        std::vector<Path> between;
        for (const std::vector<std::string>& step : Steps) {
            between.push_back(result.string() + "." + std::to_string(between.size()) + ".svg");
            std::vector<std::string> command{"python3", step[0], drawing, between.back()};
            command.insert(command.end(), step.begin() + 1, step.end());
            Run(command);
            drawing = between.back();
        }
        between.push_back(result.string() + ".png");
        std::vector<std::string> command{"rsvg-convert", "--output", between.back(), drawing};
        // Drawn larger and averaged down, since filters leave edges in steps.
        if (Height > 0)
            command.insert(command.end(), {"--keep-aspect-ratio", "--height", std::to_string(4 * Height)});
        else
            command.insert(command.end(), {"--zoom", "4"});
        Run(command);
        WriteFile(result, Image::FromPng(between.back()).Halved().Halved().ToQoi());
        for (const Path& file : between)
            std::filesystem::remove(file);
    }
};

std::vector<float> ReadNumbers(const Json& json, const std::string& what, std::size_t count)
{
    if (!json.is_array() || json.size() != count)
        throw std::runtime_error("'" + what + "' has " + std::to_string(count) + " numbers");
    return json.get<std::vector<float>>();
}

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
        } else if (key != "from" && key != "height" && key != "grid" && key != "frames") {
            throw std::runtime_error("there is no setting '" + key + "'");
        }
    }
}

} // namespace

Image Picture::Draw(const Workshop& workshop) const
{
    Image whole = Image::FromQoi(workshop.Get(product));
    if (cut.Columns == 1 && cut.Rows == 1)
        return whole;
    Image piece(whole.Width / cut.Columns, whole.Height / cut.Rows);
    for (int y = 0; y < piece.Height; ++y)
        std::copy_n(whole.At(cut.Column * piece.Width, cut.Row * piece.Height + y), piece.Width * 4,
                    piece.At(0, y));
    return piece;
}

void PictureReader::ReadList(const Path& file, Problems& problems)
{
    problems.Catch("", [&] {
        Json common = ReadJson(file);
        const Json pictures = common.value("pictures", Json::object());
        common.erase("pictures");
        for (const auto& [key, entry] : pictures.items()) {
            const std::string place = file.string() + ": " + key;
            problems.Catch(place, [&, &key = key, &entry = entry] {
                Json settings = common;
                settings.merge_patch(entry.is_string() ? Json{{"from", entry}} : entry);
                ReadEntry(key, settings, file.parent_path(), place);
            });
        }
    });
}

void PictureReader::ReadDrawing(const Path& file, Problems& problems)
{
    const std::string key = file.stem();
    if (std::ranges::find(Pictures, key, &Picture::Key) == Pictures.end())
        problems.Catch(file, [&] { Add(key, key, Json::object(), file.parent_path(), file); });
}

void PictureReader::ReadEntry(const std::string& key, const Json& settings, const Path& folder,
                              const std::string& place)
{
    const std::string from = settings.value("from", key);
    if (!settings.contains("grid") && !settings.contains("frames")) {
        Add(key, from, settings, folder, place);
        return;
    }
    Sheet sheet{.Key = key, .Pictures = {}};
    const auto nextKey = [&] {
        return sheet.Pictures.emplace_back(key + "_" + std::to_string(sheet.Pictures.size() + 1));
    };
    for (const Json& frame : settings.value("frames", Json::array()))
        Add(nextKey(), frame.get<std::string>(), settings, folder, place);
    if (settings.contains("grid")) {
        const std::vector<float> size = ReadNumbers(settings["grid"], "grid", 2);
        Picture::Cut cut{.Columns = static_cast<int>(size[0]), .Rows = static_cast<int>(size[1])};
        for (cut.Row = 0; cut.Row < cut.Rows; ++cut.Row)
            for (cut.Column = 0; cut.Column < cut.Columns; ++cut.Column)
                Add(nextKey(), from, settings, folder, place, cut);
    }
    Sheets.push_back(std::move(sheet));
}

void PictureReader::Add(const std::string& key, const std::string& text, const Json& settings,
                        const Path& folder, const std::string& place, const Picture::Cut& cut)
{
    std::vector<std::string> steps = Split(text, '|');
    if (steps.empty())
        throw std::runtime_error("it names no drawing");
    Recipe recipe{.Drawing = FindDrawing(Split(steps[0], ' ').at(0), _content, folder),
                  .Steps = {},
                  .Height = settings.value("height", 0)};
    for (std::size_t i = 1; i < steps.size(); ++i) {
        std::vector<std::string>& step = recipe.Steps.emplace_back(Split(steps[i], ' '));
        if (step.empty() || !std::filesystem::exists(scripts / (step[0] + ".py")))
            throw std::runtime_error("there is no script '" + steps[i] + "'");
        step[0] = scripts / (step[0] + ".py");
    }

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
