/*
 * Computes digests with OpenSSL and the CRC-32 checksum with its own table, which is built at
 * compile time.
 */
#include "engine/data/Digest.h"

#include <array>
#include <fmt/format.h>
#include <openssl/evp.h>

namespace engine {

namespace {

std::string Digest(std::string_view data, const EVP_MD* method)
{
    // Has room for the longest digest OpenSSL knows; `length` tells how much of it was filled.
    std::array<std::uint8_t, EVP_MAX_MD_SIZE> digest;
    unsigned length = 0;
    EVP_Digest(data.data(), data.size(), digest.data(), &length, method, nullptr);
    std::string text;
    for (unsigned i = 0; i < length; ++i)
        text += fmt::format("{:02x}", digest[i]);
    return text;
}

// Holds what eight single-bit steps make of each byte, so that Crc32 can take a whole byte in one
// step.
constexpr auto crcTable = [] {
    std::array<std::uint32_t, 256> table{};
    for (std::uint32_t i = 0; i < table.size(); ++i) {
        table[i] = i;
        for (int bit = 0; bit < 8; ++bit)
            table[i] = table[i] >> 1 ^ (table[i] & 1 ? 0xEDB88320u : 0);
    }
    return table;
}();

} // namespace

std::string Sha256(std::string_view data)
{
    return Digest(data, EVP_sha256());
}

std::string Sha512(std::string_view data)
{
    return Digest(data, EVP_sha512());
}

std::uint32_t Crc32(std::string_view data)
{
    // Starting with all bits set makes leading zero bytes count. An empty text gives 0.
    std::uint32_t crc = ~0u;
    for (const char byte : data)
        crc = crc >> 8 ^ crcTable[(crc ^ static_cast<std::uint8_t>(byte)) & 255];
    return ~crc;
}

} // namespace engine
