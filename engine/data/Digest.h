#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// The digest in lower-case hexadecimal digits.
std::string Sha256(std::string_view data);
std::string Sha512(std::string_view data);

// The checksum that zip files use.
std::uint32_t Crc32(std::string_view data);

} // namespace engine
