/*
 * Checks how command lines become Options, which values are kept and which command lines are
 * refused. The tests go through the local Parse helper, which puts a program name in front and
 * declares one option of the game's own. Accepted input is compared field by field, and refused
 * input has to throw std::invalid_argument.
 */
#include "engine/runtime/Options.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace engine {
namespace {

Options Parse(std::vector<const char*> arguments)
{
    // The arguments take the shape of main's argv, in which the first entry is the program itself,
    // so the tests list only what follows it.
    arguments.insert(arguments.begin(), "program");
    // Without a Read function the value is kept as text in Options::Own, which is where Find and
    // FindNumber get it.
    constexpr Option own[] = {
        {"--cook", "NAME", "Begin with this cook"}
    };
    return Options::Parse(static_cast<int>(arguments.size()), arguments.data(), own);
}

TEST(Options, AreReadFromTheCommandLine)
{
    // The file name begins after the first colon, so "5:a:b.png" means frame 5 and the file
    // "a:b.png". "10-40/15" stands for frames 10, 25 and 40.
    const Options options =
        Parse({"--headless", "--seed", "-7", "--frames=600", "--size", "1080x1920", "--picture", "end.png",
               "--picture-at", "5:a:b.png", "--picture-at", "10-40/15:strip.png"});
    EXPECT_TRUE(options.IsHeadless);
    EXPECT_FALSE(options.IsMuted);
    EXPECT_EQ(options.Seed, -7);
    EXPECT_EQ(options.Frames, 600);
    EXPECT_EQ(options.Width, 1080);
    EXPECT_EQ(options.Height, 1920);

    ASSERT_EQ(options.Pictures.size(), 3u);
    EXPECT_EQ(options.Pictures[0].File, "end.png");
    EXPECT_EQ(options.Pictures[1].File, "a:b.png");
    EXPECT_EQ(options.Pictures[1].First, 5);
    EXPECT_EQ(options.Pictures[1].Last, 5);
    EXPECT_EQ(options.Pictures[2].First, 10);
    EXPECT_EQ(options.Pictures[2].Last, 40);
    EXPECT_EQ(options.Pictures[2].Step, 15);
}

TEST(Options, KeepTheAnswersToTheGamesOwn)
{
    // A seed alone doesn't make the run a trial, but an option of the game's own does.
    EXPECT_FALSE(Parse({"--seed", "1"}).IsTrial());
    const Options options = Parse({"--cook", "7"});
    EXPECT_TRUE(options.IsTrial());
    EXPECT_EQ(*options.Find("--cook"), "7");
    EXPECT_EQ(options.FindNumber("--cook"), 7);
    EXPECT_EQ(options.FindNumber("--waiter"), std::nullopt);
    // "Ann" is a valid text for the option, so the refusal comes from asking for a number.
    EXPECT_THROW(Parse({"--cook", "Ann"}).FindNumber("--cook"), std::invalid_argument);
}

TEST(Options, BeginWithADate)
{
    for (const auto& [text, date] : {
             // A date without a time means midnight, and a time without a zone is read as UTC.
             std::pair{"2026-12-24",           "2026-12-24T00:00:00Z"},
             std::pair{"2026-12-24T18:30",     "2026-12-24T18:30:00Z"},
             std::pair{"2026-12-24T18:30:05Z", "2026-12-24T18:30:05Z"}
    })
        EXPECT_EQ(Parse({"--clock", text}).Start, ParseDate(date)) << text;
}

TEST(Options, RefuseWhatMakesNoSense)
{
    // Zero frames are refused here, although Options uses 0 for no limit: that is what leaving the
    // option out gives. The picture cases lack a frame, lack a file, run backwards or ask for 1000
    // pictures in one strip.
    const std::vector<const char*> cases[] = {
        {"level"},
        {"--fast"},
        {"--seed"},
        {"--seed", "seven"},
        {"--frames", "0"},
        {"--size", "540"},
        {"--size", "540x960x2"},
        {"--size", "0x960"},
        {"--clock", "tomorrow"},
        {"--cook"},
        {"--picture-at", "file.png"},
        {"--picture-at", "5:"},
        {"--picture-at", "9-5:file.png"},
        {"--picture-at", "1-1000:file.png"},
    };
    for (const auto& arguments : cases)
        EXPECT_THROW(Parse(arguments), std::invalid_argument) << ::testing::PrintToString(arguments);
}

} // namespace
} // namespace engine
