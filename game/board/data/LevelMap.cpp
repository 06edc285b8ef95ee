/*
 * Turns the text of a map into a LevelMap and checks its form on the way, without asking what a
 * tile or a property means. The constructor parses the JSON, takes the size, hands each layer to
 * ReadLayer and then copies the effects. The helpers are told a place, such as "the map" or a
 * layer's name, which goes into the message, so that reading stops at the first missing key or bad
 * number with a hint where it is.
 */
#include "board/data/LevelMap.h"

#include "engine/data/Json.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace game {

namespace {

using engine::Json;

// The largest width, height and count that a map may have.
constexpr int maxNumber = 9999;

// The reference leads into parent and lasts no longer than that.
const Json& Get(const Json& parent, const char* key, std::string_view place)
{
    const auto found = parent.find(key);
    if (found == parent.end())
        RefuseLevel("{}: '{}' is missing", place, key);
    return *found;
}

// All 32 bits are kept, because the upper ones hold a tile's rotation.
std::uint32_t ToTile(const Json& value, std::string_view place)
{
    if (!value.is_number_unsigned() || value.get<std::uint64_t>() > UINT32_MAX)
        RefuseLevel("{}: {} is no tile", place, value.dump());
    return value.get<std::uint32_t>();
}

int GetNumber(const Json& parent, const char* key, std::string_view place)
{
    const Json& value = Get(parent, key, place);
    // 5e51 is a float and fails the first test. Unsigned numbers too large for int64 wrap to
    // negative ones and are refused as well.
    if (!value.is_number_integer() || value.get<std::int64_t>() < 0 || value.get<std::int64_t>() > maxNumber)
        RefuseLevel("{}: '{}' can't be {}", place, key, value.dump());
    return value.get<int>();
}

LevelMap::Layer ReadLayer(const Json& content)
{
    LevelMap::Layer layer{.Name = Get(content, "name", "a layer").get<std::string>()};
    if (const auto properties = content.find("properties"); properties != content.end())
        for (const Json& property : *properties) {
            const Json& value = Get(property, "value", layer.Name);
            // Numbers and booleans are kept as their JSON text, 25 as "25" and true as "true", so
            // that later steps deal with strings alone.
            layer.Properties.push_back({Get(property, "name", layer.Name).get<std::string>(),
                                        value.is_string() ? value.get<std::string>() : value.dump()});
        }

    if (const auto objects = content.find("objects"); objects != content.end()) {
        // An object layer returns here, before "data" is asked for, since it needs none.
        for (const Json& object : *objects)
            layer.Objects.push_back(ToTile(Get(object, "gid", layer.Name), layer.Name));
        return layer;
    }
    const Json& tiles = Get(content, "data", layer.Name);
    if (!tiles.is_array())
        RefuseLevel("{}: the tiles have to be saved as CSV", layer.Name);
    for (const Json& tile : tiles)
        layer.Tiles.push_back(ToTile(tile, layer.Name));
    return layer;
}

} // namespace

const std::string* LevelMap::Layer::Find(std::string_view property) const
{
    const auto found = std::ranges::find(Properties, property, &Property::Name);
    return found != Properties.end() ? &found->Value : nullptr;
}

std::string LevelMap::Layer::Place(std::string_view property) const
{
    return fmt::format("{}, property '{}'", Name, property);
}

LevelMap::LevelMap(std::string_view text)
{
    const Json map = engine::ParseJson(text);
    Width = GetNumber(map, "width", "the map");
    Height = GetNumber(map, "height", "the map");
    for (const Json& layer : Get(map, "layers", "the map"))
        Layers.push_back(ReadLayer(layer));
    if (const auto effects = map.find("effects"); effects != map.end())
        for (const Json& effect : *effects)
            Effects.push_back(
                {Get(effect, "effect", "effects").get<std::string>(), GetNumber(effect, "count", "effects")});
}

} // namespace game
