#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// AES in CBC mode with PKCS#7 padding. The key's length decides its strength: 16, 24 or 32 bytes.
struct AesKey {
    std::vector<std::uint8_t> Key;
    // 16 bytes.
    std::vector<std::uint8_t> InitializationVector;
};

// nullopt if the key has a wrong length or, for decryption, doesn't fit the data.
std::optional<std::vector<std::uint8_t>> Encrypt(std::string_view text, const AesKey& key);
std::optional<std::string> Decrypt(std::span<const std::uint8_t> data, const AesKey& key);

} // namespace engine
