/*
 * Encrypts and decrypts with AES through OpenSSL. Both public functions only convert their
 * arguments and call Run, which picks the method by the key's length and turns every failure into
 * nullopt.
 */
#include "engine/data/Cipher.h"

#include <memory>
#include <openssl/evp.h>

namespace engine {

namespace {

// OpenSSL takes key and vector as bare pointers and reads as many bytes as the method needs, so
// both lengths have to be checked here.
const EVP_CIPHER* MethodFor(const AesKey& key)
{
    if (key.InitializationVector.size() != 16)
        return nullptr;
    switch (key.Key.size()) {
    case 16:
        return EVP_aes_128_cbc();
    case 24:
        return EVP_aes_192_cbc();
    case 32:
        return EVP_aes_256_cbc();
    default:
        return nullptr;
    }
}

// The values are those that EVP_CipherInit_ex expects.
enum class Direction { Decrypt = 0, Encrypt = 1 };

template <class Result>
std::optional<Result> Run(const std::uint8_t* data, std::size_t size, const AesKey& key, Direction direction)
{
    const EVP_CIPHER* method = MethodFor(key);
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  &EVP_CIPHER_CTX_free);
    // Padding adds 1 to 16 bytes: a text of 16 bytes becomes 32.
    Result result(size + 16, 0);
    auto* output = reinterpret_cast<std::uint8_t*>(result.data());
    int length = 0;
    int rest = 0;
    // The order matters: each step needs the one before. When decrypting, the last one checks the
    // padding, where a wrong key shows.
    if (method == nullptr ||
        !EVP_CipherInit_ex(context.get(), method, nullptr, key.Key.data(), key.InitializationVector.data(),
                           static_cast<int>(direction)) ||
        !EVP_CipherUpdate(context.get(), output, &length, data, static_cast<int>(size)) ||
        !EVP_CipherFinal_ex(context.get(), output + length, &rest))
        return std::nullopt;
    result.resize(static_cast<std::size_t>(length + rest));
    return result;
}

} // namespace

std::optional<std::vector<std::uint8_t>> Encrypt(std::string_view text, const AesKey& key)
{
    return Run<std::vector<std::uint8_t>>(reinterpret_cast<const std::uint8_t*>(text.data()), text.size(),
                                          key, Direction::Encrypt);
}

std::optional<std::string> Decrypt(std::span<const std::uint8_t> data, const AesKey& key)
{
    return Run<std::string>(data.data(), data.size(), key, Direction::Decrypt);
}

} // namespace engine
