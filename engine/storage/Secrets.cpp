/*
 * Turns a text into Base64 and back. The encoded bytes are a random start of 16 bytes and then the
 * ciphertext, which holds the first 8 digits of the text's digest followed by the text. Hide() and
 * Reveal() both read the key file anew on each call, but only Hide() makes a key if there is no
 * usable one.
 */
#include "engine/storage/Secrets.h"

#include "engine/data/Base64.h"
#include "engine/data/Cipher.h"
#include "engine/data/Digest.h"
#include "engine/storage/File.h"

#include <fcntl.h>
#include <random>

namespace engine {

namespace {

constexpr std::size_t KeySize = 32;
constexpr std::size_t StartSize = 16;
// How many digits of a text's digest are put before it, to notice a wrong key.
constexpr std::size_t MarkSize = 8;

std::string MakeChance(std::size_t size)
{
    std::random_device random;
    std::string bytes(size, 0);
    for (char& byte : bytes)
        byte = static_cast<char>(random());
    return bytes;
}

AesKey ToAesKey(std::string_view key, std::string_view start)
{
    return {
        .Key = {key.begin(),   key.end()  },
          .InitializationVector = {start.begin(), start.end()}
    };
}

} // namespace

std::string Secrets::Hide(std::string_view text)
{
    std::string key = ReadKey();
    if (key.empty())
        key = MakeKey();
    // A fresh start for each call makes equal texts look different. It is stored in front of the
    // ciphertext because Reveal() needs the same one.
    const std::string start = MakeChance(StartSize);
    const std::string marked = Sha256(text).substr(0, MarkSize) + std::string(text);
    std::vector<std::uint8_t> hidden = Encrypt(marked, ToAesKey(key, start)).value();
    hidden.insert(hidden.begin(), start.begin(), start.end());
    return ToBase64(hidden);
}

std::string Secrets::Reveal(std::string_view hidden) const
{
    const std::optional<std::vector<std::uint8_t>> bytes = FromBase64(hidden);
    // With 16 bytes or fewer there is no ciphertext after the start.
    if (!bytes || bytes->size() <= StartSize)
        return {};
    const std::string start(bytes->begin(), bytes->begin() + StartSize);
    const std::optional<std::string> marked =
        Decrypt(std::span(*bytes).subspan(StartSize), ToAesKey(ReadKey(), start));
    if (!marked || marked->size() < MarkSize)
        return {};
    const std::string text = marked->substr(MarkSize);
    // Decrypting with a wrong key may still yield bytes, so the digest decides. For "soup" there
    // are 12 bytes: 8 digits to compare and 4 of text.
    return Sha256(text).starts_with(marked->substr(0, MarkSize)) ? text : "";
}

std::string Secrets::ReadKey() const
{
    std::string key;
    const detail::File file(_keyFile, O_RDONLY);
    // A file of any other length counts as no key, so the next Hide() replaces it.
    return file.IsOpen() && file.Read(key) && key.size() == KeySize ? key : "";
}

// If the key can't be stored, texts that it hides are lost after this run.
std::string Secrets::MakeKey() const
{
    std::error_code ignored;
    // O_EXCL below refuses an existing file. Removing the old one also means that the mode 0600
    // applies, since open() sets it only on files it creates.
    std::filesystem::remove(_keyFile, ignored);
    std::string key = MakeChance(KeySize);
    if (const detail::File file(_keyFile, O_WRONLY | O_CREAT | O_EXCL, 0600); file.IsOpen())
        file.Write(key);
    return key;
}

} // namespace engine
