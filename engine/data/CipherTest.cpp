/*
 * Compares Base64, the digests and AES with published examples, so that a mistake made equally in
 * both directions can't go unnoticed. Damaged input and wrong keys have to give nullopt.
 */
#include "engine/data/Cipher.h"

#include "engine/data/Base64.h"
#include "engine/data/Digest.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

std::string Text(const std::optional<std::vector<std::uint8_t>>& bytes)
{
    // No plain text below is "nothing", so a failure can't pass for a result.
    return bytes ? std::string(bytes->begin(), bytes->end()) : "nothing";
}

TEST(Base64, GoesThereAndBack)
{
    // The examples of RFC 4648.
    const struct {
        const char* plain;
        const char* encoded;
    } cases[] = {
        {"",      ""        },
        {"f",     "Zg=="    },
        {"fo",    "Zm8="    },
        {"foo",   "Zm9v"    },
        {"foob",  "Zm9vYg=="},
        {"fooba", "Zm9vYmE="}
    };
    for (const auto& [plain, encoded] : cases) {
        const std::string text = plain;
        EXPECT_EQ(ToBase64({reinterpret_cast<const std::uint8_t*>(text.data()), text.size()}), encoded);
        EXPECT_EQ(Text(FromBase64(encoded)), plain);
    }
    EXPECT_EQ(Text(FromBase64("Zm9v\r\nYmE=\n")), "fooba");
    // In turn: an incomplete group, missing padding, half the padding, a foreign character, and
    // data after the padding.
    for (const char* wrong : {"Z", "Zg", "Zg=", "Zm9v?", "Zg==Zg=="})
        EXPECT_EQ(FromBase64(wrong), std::nullopt) << wrong;
}

TEST(Digest, KnownOnes)
{
    EXPECT_EQ(Sha256("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    // The first 32 of the 128 digits are enough to recognize the digest.
    EXPECT_EQ(Sha512("abc").substr(0, 32), "ddaf35a193617abacc417349ae204131");
    EXPECT_EQ(Sha512("abc").size(), 128u);
    EXPECT_EQ(Crc32("123456789"), 0xCBF43926u);
}

TEST(Cipher, IsAesInCbcMode)
{
    // The first block of the example in NIST SP 800-38A, F.2.1; the padding follows it.
    AesKey key;
    key.Key = {0x2b, 0x7e, 0x15, 0x16, 0x28, 0xae, 0xd2, 0xa6,
               0xab, 0xf7, 0x15, 0x88, 0x09, 0xcf, 0x4f, 0x3c};
    key.InitializationVector = {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15};
    const std::string plain = "\x6b\xc1\xbe\xe2\x2e\x40\x9f\x96\xe9\x3d\x7e\x11\x73\x93\x17\x2a";
    const auto data = Encrypt(plain, key);
    ASSERT_TRUE(data.has_value());
    // 20 characters are 15 bytes, which lie within the first block of 16. The second block holds
    // only padding, since the text fills the first.
    EXPECT_EQ(ToBase64(*data).substr(0, 20), "dkmrrIEZskbO6Y6bEukZ");
    EXPECT_EQ(Decrypt(*data, key), plain);

    AesKey other = key;
    // One changed bit garbles the decrypted blocks, so the padding no longer fits.
    other.Key[0] ^= 1;
    EXPECT_EQ(Decrypt(*data, other), std::nullopt);
    // 31 bytes aren't a whole number of blocks.
    EXPECT_EQ(Decrypt({data->data(), data->size() - 1}, key), std::nullopt);
    other.Key = {1, 2, 3};
    EXPECT_EQ(Decrypt(*data, other), std::nullopt);
}

} // namespace
} // namespace engine
