#include "engine/data/Guid.h"

#include <array>
#include <fmt/format.h>
#include <random>

namespace engine {

// No two may ever be the same, so chance that can be repeated won't do.
std::string MakeGuid()
{
    std::random_device random;
    std::array<unsigned, 4> parts;
    for (unsigned& part : parts)
        part = random();
    // A random one of the fourth version, as it says itself.
    return fmt::format("{:08x}-{:04x}-4{:03x}-{:04x}-{:04x}{:08x}", parts[0], parts[1] >> 16,
                       parts[1] & 0xfff, (parts[2] >> 16 & 0x3fff) | 0x8000, parts[2] & 0xffff, parts[3]);
}

} // namespace engine
