/*
 * Runs the game's process against a loopback server that plays the configuration server, and reads
 * the values back through RemoteConfig. Start() sets the next answer, moves the clock and tells
 * whether a request came. A Stop() goes before it, so that each start has to rely on what the last
 * one stored. The constructor writes build data with the server's address and the key that
 * Encrypted() uses.
 */
#include "online/RemoteConfig.h"

#include "engine/data/Base64.h"
#include "engine/data/Cipher.h"
#include "engine/storage/Files.h"
#include "engine/testing/CaughtLog.h"
#include "engine/testing/LoopbackServer.h"
#include "testing/TestProcess.h"

#include <gtest/gtest.h>

#include <atomic>

namespace game {
namespace {

using engine::testing::LoopbackServer;

const AesKey configKey{.Key = std::vector<std::uint8_t>(16, 7),
                       .InitializationVector = std::vector<std::uint8_t>(16, 8)};

std::string Encrypted(std::string_view json)
{
    return ToBase64(Encrypt(json, configKey).value());
}

// The game's build has the number 100.
class RemoteConfigTest : public ::testing::Test {
protected:
    RemoteConfigTest()
    {
        // Stopped so that the first Start() finds the build data written below.
        process.Stop();
        // The doubled backslash puts a JSON escape into the file. Only reading the JSON turns it
        // into the newline at which Decrypt() splits.
        const std::string keys = ToBase64(configKey.Key) + "\\n" + ToBase64(configKey.InitializationVector);
        EXPECT_TRUE(WriteFile(process.folders.Content / "build_data.json",
                              fmt::format(R"({{"BuildNumber": 100, "ConfigurationServer": "{}", )"
                                          R"("ConfigurationKey": "{}"}})",
                                          server.Address("/qv/"), keys)));
    }

    // Whether it asks the server this time.
    bool Start(std::chrono::hours later, const std::string& nextAnswer)
    {
        answer = nextAnswer;
        const int before = requests;
        process.clock.Advance(later);
        process.Start();
        // Gives up after 100 frames of at least 5 ms, so a start without a request takes half a
        // second or more.
        for (int i = 0; i < 100 && requests == before; ++i)
            Wait(1);
        const bool hasAsked = requests > before;
        if (hasAsked)
            Wait(10); // for the answer
        return hasAsked;
    }
    // Sleeps in real time, because the answer comes over a real connection, whatever process.clock
    // says.
    void Wait(int frames)
    {
        for (int i = 0; i < frames; ++i) {
            process.Run();
            std::this_thread::sleep_for(5ms);
        }
    }
    RemoteConfig& Config() { return process.Get<RemoteConfig>(); }

    engine::testing::CaughtLog log;
    // This and `answer` are declared before the server, so they are destroyed after it: its
    // handler uses both.
    std::atomic<int> requests = 0;
    std::string answer;
    LoopbackServer server{[this](const LoopbackServer::Request& request) -> LoopbackServer::Answer {
        ++requests;
        return {.Status = request.Path == "/qv/prod/android.json" ? 200 : 404, .Body = answer};
    }};
    TestProcess process;
};

TEST_F(RemoteConfigTest, TellsWhatIsSetForThisBuild)
{
    EXPECT_TRUE(Start(0h, Encrypted(R"({"configuration": [
        {"key": "max_level", "minBuildNo": 500, "maxBuildNo": 0, "value_type": "number", "value": 2.9},
        {"key": "depth", "minBuildNo": 100, "maxBuildNo": 120, "value_type": "number", "value": -2.9},
        {"key": "old", "minBuildNo": 1, "maxBuildNo": 99, "value_type": "number", "value": 1},
        {"key": "hello", "minBuildNo": 0, "maxBuildNo": 0, "value_type": "string", "value": "moin"},
        {"key": "odd", "minBuildNo": 0, "maxBuildNo": 0, "value_type": "colour", "value": 1},
        {"key": "cake", "minBuildNo": 0, "maxBuildNo": 0, "value_type": "json", "value": {"candles": 3}}
    ]})")));
    // 2.9 is cut to 2. The minimum of 500 doesn't keep build 100 out, because the maximum is 0.
    EXPECT_EQ(Config().GetInt("max_level"), 2);
    // Build 100 is the lower end of the range and still in it. The cut goes towards zero, not down
    // to -3.
    EXPECT_EQ(Config().GetInt("depth"), -2);
    EXPECT_EQ(Config().GetInt("old", 7), 7);
    EXPECT_EQ(Config().GetInt("hello", 7), 7);
    EXPECT_EQ(Config().GetString("hello"), "moin");
    EXPECT_EQ(Config().GetJson("cake").Text, R"({"candles":3})");
    EXPECT_EQ(Config().GetInt("odd", 7), 7);
}

TEST_F(RemoteConfigTest, AsksEveryOtherDayAndKeepsTheLastGoodAnswer)
{
    const auto level = [](int number) {
        return fmt::format(R"({{"configuration": [{{"key": "max_level", "minBuildNo": 0, "maxBuildNo": 0, )"
                           R"("value_type": "number", "value": {}}}]}})",
                           number);
    };
    EXPECT_TRUE(Start(0h, Encrypted(level(5))));
    EXPECT_EQ(Config().GetInt("max_level"), 5);
    process.Stop();
    // 47 hours are too few. The 5 below can only come from the stored text, since the process is
    // new.
    EXPECT_FALSE(Start(47h, Encrypted(level(6))));
    EXPECT_EQ(Config().GetInt("max_level"), 5);
    // A useless answer doesn't count, so each start asks again.
    for (const std::string& useless : {std::string(), std::string("<html>"), level(6),
                                       Encrypted("{\"configuration\": 5}"), Encrypted(level(6)).substr(8)}) {
        process.Stop();
        // The first of these hours makes it 48. No useless answer stores a time, so the later
        // rounds stay due.
        EXPECT_TRUE(Start(1h, useless));
        EXPECT_EQ(Config().GetInt("max_level"), 5);
    }
    process.Stop();
    // Due although no time passes, because the last good answer is 52 hours old by now.
    EXPECT_TRUE(Start(0h, Encrypted(level(6))));
    EXPECT_EQ(Config().GetInt("max_level"), 6);
}

} // namespace
} // namespace game
