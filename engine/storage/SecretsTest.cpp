/*
 * Follows one key file through its life: made by the first Hide(), read by other Secrets objects,
 * then damaged and replaced. Hidden texts must survive the first two and be lost with the last.
 */
#include "engine/storage/Secrets.h"

#include "engine/storage/Files.h"
#include "engine/testing/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Secrets, AreOnlyReadWithTheirKey)
{
    const testing::TemporaryFolder folder;
    const std::filesystem::path file = folder / "key";
    Secrets secrets(file);
    const std::string hidden = secrets.Hide("soup");
    EXPECT_EQ(hidden.find("soup"), std::string::npos);
    // Equal texts give different results.
    EXPECT_NE(secrets.Hide("soup"), hidden);
    // A new object has only the path, so this works only if the key is in the file.
    EXPECT_EQ(Secrets(file).Reveal(hidden), "soup");
    EXPECT_EQ(std::filesystem::status(file).permissions(),
              std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);

    // "soup" is valid Base64 but gives just 3 bytes, too few for a start. The last case changes
    // only the first 3 bytes of the start.
    for (const std::string& damaged : {std::string(), std::string("soup"), hidden.substr(8),
                                       hidden.substr(0, hidden.size() - 8), "AAAA" + hidden.substr(4)})
        EXPECT_NE(Secrets(file).Reveal(damaged), "soup");
    EXPECT_EQ(Secrets(folder / "other").Reveal(hidden), "");
    // A damaged key gives way to a new one.
    ASSERT_TRUE(WriteFile(file, "short"));
    // 5 bytes aren't a key, so nothing can be revealed until Hide() makes a new one.
    EXPECT_EQ(secrets.Reveal(hidden), "");
    EXPECT_EQ(secrets.Reveal(secrets.Hide("salt")), "salt");
}

} // namespace
} // namespace engine
