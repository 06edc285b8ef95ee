#include "devtools/AutoLevelPlayer.h"

#include "engine/Random.h"
#include "engine/device/Lifecycle.h"
#include "engine/runtime/Application.h"
#include "testing/PlayedLevel.h"

#include <gtest/gtest.h>

namespace game {
namespace {

// The board at the end of the level, and the next random number. Equal only if the same game was played.
std::string course;

// Plays a level with all combinations.
class Player : public Initializable {
public:
    void Initialize() override { Launch(Play()); }

private:
    Task<> Play()
    {
        co_await _level.Start(20);
        Random::Seed(5);
        Container& bot = _level.Get<Container>().AddChild("bot");
        auto& player = bot.Add<AutoLevelPlayer>();
        bot.Open();
        co_await player.PlayCurrentLevel(AutoLevelPlayer::Gifts::Pairs);
        course = player.Describe() + std::to_string(Random::Value());
        _lifecycle.Quit();
    }

    Lifecycle& _lifecycle = inject;
    PlayedLevel& _level = inject;
};

void Play(std::string rate)
{
    std::string name = "level", headless = "--headless", option = "--rate";
    char* arguments[] = {name.data(), headless.data(), option.data(), rate.data()};
    const auto fill = [](Container& process) {
        PlayedLevel::Fill(process);
        process.Add<Player>();
    };
    course.clear();
    EXPECT_EQ(Run({.Title = "Level", .Fill = fill}, 4, arguments), 0);
}

TEST(AutoLevelPlayer, PlaysTheSameGameAtEveryFrameRate)
{
    Play("60");
    const std::string expected = course;
    EXPECT_NE(expected, "");
    for (const char* const rate : {"30", "144"}) {
        Play(rate);
        EXPECT_EQ(course, expected) << rate;
    }
}

} // namespace
} // namespace game
