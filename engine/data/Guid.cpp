#include "engine/data/Guid.h"

#include <array>
#include <fmt/format.h>
#include <random>

namespace engine {

// Uses the system's randomness: a generator with a seed could repeat an identifier.
std::string MakeGuid()
{
    std::random_device random;
    std::array<unsigned, 4> parts;
    for (unsigned& part : parts)
        part = random();
    // The fixed bits mark the GUID as a random one (version 4).
    return fmt::format("{:08x}-{:04x}-4{:03x}-{:04x}-{:04x}{:08x}", parts[0], parts[1] >> 16,
                       parts[1] & 0xfff, (parts[2] >> 16 & 0x3fff) | 0x8000, parts[2] & 0xffff, parts[3]);
}

} // namespace engine
