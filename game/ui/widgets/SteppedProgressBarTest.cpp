/*
 * Builds a 600 x 50 bar with three markers from JSON and checks its fill, label and markers, first
 * as Show sets them and then while AnimateTo runs. Markers() turns the three markers into one
 * string, such as "x!.", and Wait runs the process in small steps, so that a test can look at the
 * buttons between their delays.
 */
#include "ui/widgets/SteppedProgressBar.h"

#include "engine/scene/Template.h"
#include "engine/testing/CaughtLog.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "testing/TestProcess.h"
#include "ui/audio/AudioManager.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace game {
namespace {

// The markers have no RewardMarker, so ShowRewards does nothing here.
constexpr const char* BarContent = R"({
    "RectTransform": {"size": [600, 50]},
    "ProgressBar": {"fill": "fill", "numbers": "numbers"},
    "SteppedProgressBar": {"bar": "", "markers": ["a", "b", "c"]},
    "children": {
        "fill": {"RectTransform": {"size": [0, 0]}, "Image": {}},
        "numbers": {"Label": {}},
        "a": {
            "StepMarker": {"reward": "reward", "tick": "tick", "claimButton": "claim"},
            "children": {"reward": {}, "tick": {}, "claim": {"Button": {}}}
        },
        "b": {
            "StepMarker": {"reward": "reward", "tick": "tick", "claimButton": "claim"},
            "children": {"reward": {}, "tick": {}, "claim": {"Button": {}}}
        },
        "c": {
            "StepMarker": {"reward": "reward", "tick": "tick", "claimButton": "claim"},
            "children": {"reward": {}, "tick": {}, "claim": {"Button": {}}}
        }
    }
})";

struct Bar : TestProcess {
    Bar() : TestProcess(&BindAudio)
    {
        // The layout names no assets, so a source that finds none is enough.
        struct : AssetSource {
            void* FindAsset(TypeTag, std::string_view) override { return nullptr; }
        } noAssets;
        Container& scene = AddScene();
        scene.Open();
        bar = &Template("bar", nlohmann::ordered_json::parse(BarContent), noAssets)
                   .Make<SteppedProgressBar>(scene);
    }

    RectTransform& Part(const char* path) const
    {
        return dynamic_cast<RectTransform&>(*bar->transform().Find(path));
    }
    // The fill of an empty bar is hidden but still 50 wide, so its size alone wouldn't tell.
    float FilledWidth() const { return Part("fill").object().IsActive() ? Part("fill").Size().x : 0; }
    // For each marker: a tick, a button, only the reward, or nothing at all.
    std::string Markers() const
    {
        std::string seen;
        for (const char* marker : {"a", "b", "c"}) {
            const auto isSeen = [&](const char* part) {
                return Part(marker).Find(part)->object().IsActive();
            };
            // A hidden marker is ruled out first, as Show leaves its children as they were.
            seen += !Part(marker).object().IsActive() ? ' '
                    : isSeen("tick")                  ? 'x'
                    : isSeen("claim")                 ? '!'
                                                      : '.';
        }
        return seen;
    }
    void Wait(Seconds time)
    {
        // Stops at 1ms instead of 0, so that a rest left by rounding doesn't add a step: 0.09s
        // gives nine.
        for (; time > 1ms; time -= 10ms)
            Run(std::chrono::milliseconds(10));
    }

    SteppedProgressBar* bar;
};

TEST(SteppedProgressBar, ShowsWhatIsReachedAndClaimed)
{
    // 25 of 40 fills 0.625 * 600 = 375. 1 of 100 would fill 6, so the height of 50 counts instead.
    // 99 is capped at 10. Without steps the whole is 0, and so is the fill. The step at 50 has no
    // marker, which makes 40 the whole.
    const struct {
        const char* name;
        std::vector<ProgressStep> steps;
        int progress;
        float width;
        const char* markers;
    } cases[] = {
        {"on the way",       {{10, true}, {20}, {40}}, 25, 375, "x!."},
        {"nothing yet",      {{10}, {20}, {40}},       0,  0,   "..."},
        // The ends of the filled part are round.
        {"hardly anything",  {{100}},                  1,  50,  ".  "},
        {"further than all", {{5}, {10}},              99, 600, "!! "},
        {"nothing to earn",  {},                       3,  0,   "   "},
        {"too many steps",   {{10}, {20}, {40}, {50}}, 40, 600, "!!!"},
    };
    Bar it;
    const engine::testing::CaughtLog log;
    for (const auto& [name, steps, progress, width, markers] : cases) {
        it.bar->Show(steps, progress);
        EXPECT_FLOAT_EQ(it.FilledWidth(), width) << name;
        EXPECT_EQ(it.Markers(), markers) << name;
    }
    EXPECT_FLOAT_EQ(it.Part("a").AnchoredPosition().x, 0);
    // Left from the last case: its second step, 20 of 40, lies in the middle.
    EXPECT_FLOAT_EQ(it.Part("b").AnchorMin().x, 0.5f);
}

TEST(SteppedProgressBar, ButtonsPopInWhenTheBarReachesThem)
{
    // There are no sounds.
    const engine::testing::CaughtLog log;
    Bar it;
    std::vector<int> claimed;
    it.bar->Claimed.Add([&](int step) { claimed.push_back(step); });
    it.bar->Show({{10}, {20}, {40}}, 5);
    it.bar->AnimateTo(25);
    const auto sizeOf = [&](const char* button) { return it.Part(button).LocalScale().x; };

    // The bar goes from 5 to 25 in 0.4s, so the first button starts after 0.1s and the second
    // after 0.3s. Each grows for 0.2s.
    it.Wait(0.09s);
    EXPECT_EQ(sizeOf("a/claim"), 0);
    it.Wait(0.2s);
    EXPECT_GT(sizeOf("a/claim"), 0.9f);
    EXPECT_EQ(sizeOf("b/claim"), 0);
    it.Wait(0.4s);
    EXPECT_EQ(sizeOf("b/claim"), 1);
    EXPECT_EQ(it.Markers(), "!!.");
    EXPECT_FLOAT_EQ(it.FilledWidth(), 375);
    EXPECT_EQ(it.Part("numbers").object().Get<Label>().Text(), "25/40");

    it.Part("b/claim").object().Get<Button>().Click();
    EXPECT_EQ(claimed, std::vector{1});
    // Capped at 40. The last button is active at once, though its scale stays 0 until the bar is
    // full after 0.4s.
    it.bar->AnimateTo(50);
    it.Wait(0.4s);
    EXPECT_EQ(it.Markers(), "!x!");
    EXPECT_EQ(it.Part("numbers").object().Get<Label>().Text(), "40/40");
}

} // namespace
} // namespace game
