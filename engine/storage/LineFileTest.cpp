/*
 * Checks the exact content of the files across several runs of a LineFile with a limit of 16
 * bytes, and the log entry for a path where no file can be made. Each call of the lambda destroys
 * its LineFile, so the lines are on file before they are compared.
 */
#include "engine/storage/LineFile.h"

#include "engine/storage/Files.h"
#include "engine/testing/CaughtLog.h"
#include "engine/testing/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(LineFile, GoesOnWhereItWasAndNeverGrowsTooLarge)
{
    const testing::TemporaryFolder folder;
    const auto write = [&](std::initializer_list<const char*> lines) {
        LineFile file(folder / "notes.txt", 16);
        for (const char* const line : lines)
            file.Write(line);
    };
    write({"{} %v soup"});
    // The first line took 11 bytes with its newline. These 5 make exactly 16, which still fits.
    write({"salt"});
    EXPECT_EQ(*ReadFile(folder / "notes.txt"), "{} %v soup\nsalt\n");
    write({"pepper", "oil"});
    EXPECT_EQ(*ReadFile(folder / "notes.1.txt"), "{} %v soup\nsalt\n");
    EXPECT_EQ(*ReadFile(folder / "notes.txt"), "pepper\noil\n");
    // A line of 17 bytes is written although it exceeds the limit alone. The next line then moves
    // it to "notes.1.txt".
    write({"a whole sentence", "flour"});
    EXPECT_EQ(*ReadFile(folder / "notes.txt"), "flour\n");
}

TEST(LineFile, SaysWhenItCannotBeWritten)
{
    testing::CaughtLog log;
    LineFile file("/proc/notes.txt", 16);
    file.Write("salt");
    EXPECT_NE(log.Take().find("/proc/notes.txt"), std::string::npos);
}

} // namespace
} // namespace engine
