/*
 * Converts the index of a bundle to JSON and back. Write() and Read() must agree on every key and
 * on the order of numbers in each array. Atlases form an array because pictures refer to them by
 * position, while pictures and sheets are objects under their keys. The ordered JSON type keeps
 * these in the order in which they were written.
 */
#include "engine/assets/BundleIndex.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

namespace engine {

using Json = nlohmann::ordered_json;

namespace {

// Beyond this no phone makes a texture.
constexpr int largestAtlas = 4096;

// The order is left, top, right, bottom only in the sense of Min before Max and x before y; Read()
// takes the four numbers apart in the same way.
Json ToJson(const Rect& rect)
{
    return {rect.Min.x, rect.Min.y, rect.Max.x, rect.Max.y};
}

// at() throws if the array has fewer than four numbers, so a short one isn't filled up with zeros.
Vec4 ToVector(const Json& json)
{
    return {json.at(0).get<float>(), json.at(1).get<float>(), json.at(2).get<float>(),
            json.at(3).get<float>()};
}

} // namespace

std::string BundleIndex::Write() const
{
    // The three collections are created even if they stay empty, since Read() asks for them with
    // at(), which throws on a missing key.
    Json json{
        {"version",  Version       },
        {"atlases",  Json::array() },
        {"pictures", Json::object()},
        {"sheets",   Json::object()}
    };
    for (const Atlas& atlas : Atlases)
        json["atlases"].push_back({
            {"file",   atlas.File  },
            {"width",  atlas.Width },
            {"height", atlas.Height},
            {"filter", atlas.filter}
        });
    for (const Picture& picture : Pictures) {
        const Sprite& sprite = picture.sprite;
        // If two pictures share a key, the later one replaces the earlier, as an object holds each
        // key once.
        json["pictures"][picture.Key] = {
            {"atlas",         picture.Atlas                                                       },
            {"uv",            ToJson(sprite.Uv)                                                   },
            {"size",          {sprite.Size.x, sprite.Size.y}                                      },
            {"pivot",         {sprite.Pivot.x, sprite.Pivot.y}                                    },
            {"border",        {sprite.Border.x, sprite.Border.y, sprite.Border.z, sprite.Border.w}},
            {"pixelsPerUnit", sprite.PixelsPerUnit                                                }
        };
    }
    for (const Sheet& sheet : Sheets)
        json["sheets"][sheet.Key] = sheet.Pictures;
    return json.dump();
}

// Throws on text that isn't JSON, on missing keys and on values of the wrong kind, and throws a
// runtime_error of its own for numbers that parse but make no sense. The caller gets a complete
// index or none.
BundleIndex BundleIndex::Read(std::string_view text)
{
    const Json json = Json::parse(text);
    BundleIndex index{.Version = json.at("version").get<int>()};
    for (const Json& atlas : json.at("atlases")) {
        index.Atlases.push_back({.File = atlas.at("file").get<std::string>(),
                                 .Width = atlas.at("width").get<int>(),
                                 .Height = atlas.at("height").get<int>(),
                                 .filter = atlas.at("filter").get<Filter>()});
        const Atlas& last = index.Atlases.back();
        // Sizes from 1 to 4096 pass, so later products of width and height can't be zero or
        // negative.
        if (last.Width < 1 || last.Height < 1 || last.Width > largestAtlas || last.Height > largestAtlas)
            throw std::runtime_error("the atlas '" + last.File + "' has an impossible size");
    }
    // Has to follow the atlases, because each picture is compared with their number.
    for (const auto& [key, picture] : json.at("pictures").items()) {
        // The first two numbers become Min and the last two Max: [0, 0, 0.5, 1] is the left half
        // of an atlas.
        const Vec4 uv = ToVector(picture.at("uv"));
        const Json& size = picture.at("size");
        const Json& pivot = picture.at("pivot");
        index.Pictures.push_back({
            .Key = key,
            .Atlas = picture.at("atlas").get<std::size_t>(),
            .sprite = {.Uv = {{uv.x, uv.y}, {uv.z, uv.w}},
                       .Size = {size.at(0).get<float>(), size.at(1).get<float>()},
                       .Pivot = {pivot.at(0).get<float>(), pivot.at(1).get<float>()},
                       .Border = ToVector(picture.at("border")),
                       .PixelsPerUnit = picture.at("pixelsPerUnit").get<float>()}
        });
        // With two atlases, 0 and 1 pass and 2 throws. A negative number turns into a huge one as
        // std::size_t and fails here as well.
        if (index.Pictures.back().Atlas >= index.Atlases.size())
            throw std::runtime_error("the picture '" + key + "' lies in no atlas");
    }
    for (const auto& [key, pictures] : json.at("sheets").items())
        index.Sheets.push_back({.Key = key, .Pictures = pictures.get<std::vector<std::string>>()});
    return index;
}

} // namespace engine
