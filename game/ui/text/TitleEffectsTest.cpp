/*
 * Checks two effects by the corners of the laid-out letters: how TypeWriter scales them over time
 * and where ArchedLabel puts them. Both tests build a Title, a touchscreen with one label, whose
 * font is the default one while the Title lives.
 */
#include "engine/testing/Content.h"
#include "engine/testing/Touchscreen.h"
#include "engine/text/Font.h"
#include "engine/text/Label.h"
#include "ui/text/TypeWriter.h"

#include <glm/geometric.hpp>
#include <gtest/gtest.h>

namespace game {
namespace {

using engine::testing::Touchscreen;

struct Title : Touchscreen {
    explicit Title(const char* content)
    {
        // Comes before Make(), so that the default font is there when the label is made. The
        // member `font` is ready by now, since members are built before the constructor's body
        // runs.
        Font::SetDefault(&font);
        label = &Make(content).Get<Label>();
        container.Open();
    }
    // The default is a pointer to the member `font`, so it has to be taken back before that member
    // dies.
    ~Title() { Font::SetDefault(nullptr); }

    Font font{engine::testing::ReadContent(
        "node_modules/@expo-google-fonts/lilita-one/400Regular/LilitaOne_400Regular.ttf")};
    Label* label;
};

TEST(TypeWriter, LetsLettersPopInOneAfterTheOther)
{
    Title it(R"({
        "Label": {"text": "A B", "size": 20},
        "TypeWriter": {"label": "", "interval": 0.1, "duration": 0.25, "largest": 1.5}
    })");
    EXPECT_EQ(it.label->VisibleCharacters(), 0);
    // The height of the A, taken before Play() scales it. It serves as the measure for the B as
    // well, so the test counts on two capitals of nearly the same height.
    const float heightAtRest = it.label->Layout().Vertices()[1].y - it.label->Layout().Vertices()[0].y;
    const auto scaleOf = [&](std::size_t letter) {
        const auto corners = it.label->Layout().Vertices().subspan(letter * 4, 4);
        return (corners[1].y - corners[0].y) / heightAtRest;
    };

    const Tween playing = it.label->object().Get<TypeWriter>().Play();
    // Play() makes the letters visible but scales them to 0 in the same call.
    EXPECT_EQ(scaleOf(0), 0);
    EXPECT_EQ(it.label->VisibleCharacters(), Label::AllCharacters);
    // A space takes its turn, too.
    const struct {
        Seconds time;
        float first, last;
    } moments[] = {
        {0.1s, 0.75f, 0    },
        {0.2s, 1.5f,  0    },
        {0.3s, 1.35f, 0.75f},
        {0.4s, 1,     1.5f },
        {0.7s, 1,     1    },
    };
    // The A grows for 0.8 * 0.25s = 0.2s, so it is at half of 1.5 after 0.1s. Halfway through
    // settling, InSine gives 0.29, and 1.5 - 0.29 * 0.5 is about 1.35. The B does the same 0.2s
    // later, after two intervals.
    Seconds now = 0s;
    for (const auto& [time, first, last] : moments) {
        // The 1ms keeps a rounding error in the sum from adding a frame.
        for (; now < time - 1ms; now += 10ms)
            Frame::Run(10ms);
        EXPECT_NEAR(scaleOf(0), first, 0.02f) << time.count();
        EXPECT_NEAR(scaleOf(2), last, 0.02f) << time.count();
    }
    // Two intervals, growing and settling take 0.2s each, so the tween ended at 0.6s.
    EXPECT_FALSE(playing.IsPlaying());
}

TEST(ArchedLabel, StandsOnACircle)
{
    Title it(R"({"ArchedLabel": {"text": "IIIIIII", "size": 20, "radius": 100}})");
    const std::span<const Vec2> corners = it.label->Layout().Vertices();
    const auto foot = [&](std::size_t letter) {
        // Corners 0 and 3 are the lower ones, so their middle is where the letter stands.
        return (corners[letter * 4] + corners[letter * 4 + 3]) * 0.5f;
    };

    // The fourth of seven letters stands at the top of the circle, whose centre lies 100 below it.
    const Vec2 middle = foot(3);
    EXPECT_NEAR(middle.x, 0, 0.1f);
    EXPECT_NEAR(corners[13].x, corners[12].x, 0.1f);
    for (std::size_t i = 0; i < 7; ++i)
        EXPECT_NEAR(glm::distance(foot(i), middle - Vec2(0, 100)), 100, 0.1f);
    // The letters lean outwards, each as far from the next as in a straight text.
    EXPECT_LT(corners[1].x, corners[0].x);
    // Corners 24 and 25 are the lower and upper left ones of the last letter, which leans to the
    // right.
    EXPECT_GT(corners[25].x, corners[24].x);
}

} // namespace
} // namespace game
