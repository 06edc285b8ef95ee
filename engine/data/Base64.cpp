/*
 * Converts between bytes and Base64 with OpenSSL, sizing the output before each call because the
 * library writes to it unchecked.
 */
#include "engine/data/Base64.h"

#include <memory>
#include <openssl/evp.h>

namespace engine {

// Every group of three bytes, even an incomplete one, gives four characters: 4 bytes give (4 + 2)
// / 3 * 4 = 8.
std::string ToBase64(std::span<const std::uint8_t> bytes)
{
    // The function adds a terminating zero, where the string has its own.
    std::string text((bytes.size() + 2) / 3 * 4, 0);
    EVP_EncodeBlock(reinterpret_cast<std::uint8_t*>(text.data()), bytes.data(),
                    static_cast<int>(bytes.size()));
    return text;
}

std::optional<std::vector<std::uint8_t>> FromBase64(std::string_view text)
{
    const std::unique_ptr<EVP_ENCODE_CTX, decltype(&EVP_ENCODE_CTX_free)> context(EVP_ENCODE_CTX_new(),
                                                                                  &EVP_ENCODE_CTX_free);
    // The streaming decoder skips line breaks and leaves the padding out of its length, which
    // EVP_DecodeBlock doesn't.
    EVP_DecodeInit(context.get());
    std::vector<std::uint8_t> bytes(text.size() / 4 * 3 + 3);
    int length = 0;
    int rest = 0;
    if (EVP_DecodeUpdate(context.get(), bytes.data(), &length,
                         reinterpret_cast<const std::uint8_t*>(text.data()),
                         static_cast<int>(text.size())) < 0 ||
        EVP_DecodeFinal(context.get(), bytes.data() + length, &rest) < 0)
        return std::nullopt;
    // Cuts off the reserve: "Zg==" gets room for 6 bytes and keeps 1.
    bytes.resize(static_cast<std::size_t>(length + rest));
    return bytes;
}

} // namespace engine
