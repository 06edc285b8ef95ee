#pragma once

#include "engine/Types.h"
#include "engine/assets/AssetType.h"

#include <cmath>
#include <cstdint>

namespace engine::testing {

// Numbers are little-endian, as many bytes as are given.
inline void Append(std::string& file, std::string_view text,
                   std::initializer_list<std::pair<int, std::int64_t>> numbers)
{
    file += text;
    for (auto [size, number] : numbers)
        for (; size > 0; --size, number >>= 8)
            file += static_cast<char>(number);
}

// A sound of that length: one channel of 16 bits, 1000 samples a second.
inline AssetFile Wave(Seconds length)
{
    const std::int64_t size = std::lround(length.count() * 2000);
    std::string file;
    Append(file, "RIFF",
           {
               {4, 36 + size}
    });
    Append(file, "WAVEfmt ",
           {
               {4, 16  },
               {2, 1   },
               {2, 1   },
               {4, 1000},
               {4, 2000},
               {2, 2   },
               {2, 16  }
    });
    Append(file, "data",
           {
               {4, size}
    });
    return {.Content = file + std::string(static_cast<std::size_t>(size), 'd')};
}

} // namespace engine::testing
