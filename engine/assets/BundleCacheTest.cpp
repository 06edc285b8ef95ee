/*
 * Checks the cache against real files in a temporary folder: that versions outlive the object that
 * stored them, that clearing removes the files too, and that bad names and broken archives are
 * refused.
 */
#include "engine/assets/BundleCache.h"

#include "engine/data/Archive.h"
#include "engine/storage/Files.h"
#include "engine/testing/CaughtLog.h"
#include "engine/testing/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(BundleCache, KeepsVersionsFromRunToRun)
{
    const testing::TemporaryFolder folder;
    std::filesystem::create_directories(folder / "content");
    ASSERT_TRUE(WriteFile(folder / "content/text", "soup"));
    ASSERT_TRUE(Archive::Pack(folder / "content", folder / "episode"));
    {
        // This cache ends with the block, so the next one can know the versions only from the
        // disk.
        BundleCache cache(folder / "cache");
        EXPECT_TRUE(cache.Store("episode", 9, folder / "episode", BundleCache::Original::Stays));
        EXPECT_TRUE(cache.Store("episode", 10, folder / "episode", BundleCache::Original::Stays));
        // Has to be the last of the three, since it deletes the file that the others are stored
        // from.
        EXPECT_TRUE(cache.Store("episode", 2, folder / "episode", BundleCache::Original::Goes));
        EXPECT_FALSE(std::filesystem::exists(folder / "episode"));
    }
    BundleCache cache(folder / "cache");
    for (const int version : {2, 9, 10})
        EXPECT_TRUE(cache.Has("episode", version)) << version;
    EXPECT_EQ(Archive::Open(cache.FileOf("episode", 9))->Read("text"), "soup");

    cache.Clear("episode", 9);
    EXPECT_TRUE(cache.Has("episode", 9));
    EXPECT_FALSE(cache.Has("episode", 10));
    EXPECT_FALSE(std::filesystem::exists(cache.FileOf("episode", 10)));
    cache.Clear("episode");
    EXPECT_FALSE(cache.Has("episode", 9));
    // A new cache reads the folder again, which shows that the file is gone and not just its
    // entry.
    EXPECT_FALSE(BundleCache(folder / "cache").Has("episode", 9));
}

TEST(BundleCache, RefusesNamesThatLeadOutAndHalfDownloads)
{
    const testing::TemporaryFolder folder;
    testing::CaughtLog log;
    ASSERT_TRUE(WriteFile(folder / "half", "PK..."));
    BundleCache cache(folder / "cache");
    // These fail because of the name, before the file is opened. The call after the loop has a
    // valid name and so gets as far as the archive.
    for (const char* name : {"", "..", "../saves", "a/b", "a.b"})
        EXPECT_FALSE(cache.Store(name, 1, folder / "half", BundleCache::Original::Stays)) << name;
    EXPECT_FALSE(cache.Store("episode", 1, folder / "half", BundleCache::Original::Stays));
    EXPECT_NE(log.Take().find("Can't open"), std::string::npos);
    EXPECT_FALSE(cache.Has("episode", 1));
}

} // namespace
} // namespace engine
