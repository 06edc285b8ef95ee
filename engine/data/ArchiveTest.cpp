/*
 * Runs Archive against real zip files in a temporary folder: one test packs a folder, then lists,
 * reads and unpacks the result, the other feeds it input that has to be refused. The bad archives
 * are built with libzip directly, so that their entries can have names that lead out of the
 * folder.
 */
#include "engine/data/Archive.h"

#include "engine/storage/Files.h"
#include "engine/testing/CaughtLog.h"
#include "engine/testing/TemporaryFolder.h"

#include <gtest/gtest.h>
#include <zip.h>

namespace engine {
namespace {

TEST(Archive, HoldsAFolder)
{
    const testing::TemporaryFolder folder;
    const std::string big(100'000, 'x');
    std::filesystem::create_directories(folder / "logs/old");
    ASSERT_TRUE(WriteFile(folder / "logs/today.log", "soup"));
    ASSERT_TRUE(WriteFile(folder / "logs/old/é.log", big));
    // Pack has to replace this file, although it isn't a zip file.
    ASSERT_TRUE(WriteFile(folder / "logs.zip", "something else"));

    ASSERT_TRUE(Archive::Pack(folder / "logs", folder / "logs.zip"));
    // 100,000 equal bytes only fit in here if Pack compresses them.
    EXPECT_LT(std::filesystem::file_size(folder / "logs.zip"), 1000u);

    const std::optional<Archive> archive = Archive::Open(folder / "logs.zip");
    ASSERT_TRUE(archive.has_value());
    EXPECT_EQ(archive->Names(), (std::vector<std::string>{"old/é.log", "today.log"}));
    EXPECT_EQ(archive->Read("today.log"), "soup");
    ASSERT_TRUE(archive->ExtractTo(folder / "copy"));
    EXPECT_EQ(ReadFile(folder / "copy/old/é.log"), big);
}

TEST(Archive, IsNotTrusted)
{
    const testing::TemporaryFolder folder;
    testing::CaughtLog log;

    for (const char* name : {"../evil", "/tmp/evil", "a/../../evil", "..", "a\\..\\evil"}) {
        SCOPED_TRACE(name);
        // ZIP_CREATE would open the archive of the last round, which already has an entry "good".
        std::filesystem::remove(folder / "evil.zip");
        zip_t* made = zip_open((folder / "evil.zip").c_str(), ZIP_CREATE, nullptr);
        zip_file_add(made, "good", zip_source_buffer(made, "good", 4, 0), 0);
        zip_file_add(made, name, zip_source_buffer(made, "evil", 4, 0), 0);
        ASSERT_EQ(zip_close(made), 0);

        EXPECT_FALSE(Archive::Open(folder / "evil.zip")->ExtractTo(folder / "inside"));
        // The harmless entry comes first, so this fails if names are only checked while files are
        // written.
        EXPECT_FALSE(std::filesystem::exists(folder / "inside"));
        EXPECT_NE(log.Take().find("leads out of the folder"), std::string::npos);
    }

    ASSERT_TRUE(WriteFile(folder / "soup", "0123456789"));
    ASSERT_TRUE(Archive::Pack(folder.Path(), folder / "damaged.zip"));
    std::string content = *ReadFile(folder / "damaged.zip");
    // Finds the digits because so short a content is stored uncompressed. '2' becomes '3', and the
    // checksum no longer matches.
    content[content.find("0123") + 2] ^= 1;
    ASSERT_TRUE(WriteFile(folder / "damaged.zip", content));
    EXPECT_EQ(Archive::Open(folder / "damaged.zip")->Read("soup"), std::nullopt);
    EXPECT_FALSE(Archive::Open(folder / "soup").has_value());
    EXPECT_FALSE(Archive::Pack(folder / "nowhere", folder / "new.zip"));
    EXPECT_FALSE(std::filesystem::exists(folder / "new.zip"));
}

} // namespace
} // namespace engine
