#pragma once

#include <cstdint>
#include <fmt/format.h>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace game {

// Throws an exception with this message: the level's file is faulty.
template <class... Arguments>
[[noreturn]] void RefuseLevel(fmt::format_string<Arguments...> message, Arguments&&... arguments)
{
    throw std::runtime_error(fmt::format(message, std::forward<Arguments>(arguments)...));
}

// The map of a level as the map editor saves it, before anything is made of it.
struct LevelMap {
    struct Property {
        std::string Name;
        std::string Value;
    };
    struct Layer {
        std::string Name;
        std::vector<Property> Properties;
        // Row by row.
        std::vector<std::uint32_t> Tiles;
        // The tiles of an object layer, which has no Tiles.
        std::vector<std::uint32_t> Objects;

        // The property's value, or null if the layer has no such property.
        const std::string* Find(std::string_view property) const;
        // The names of the layer and the property, for error messages.
        std::string Place(std::string_view property) const;
    };
    struct Effect {
        std::string Name;
        int Count;
    };

    explicit LevelMap(std::string_view text);

    // Both in tiles.
    int Width = 0;
    int Height = 0;
    std::vector<Layer> Layers;
    std::vector<Effect> Effects;
};

} // namespace game
