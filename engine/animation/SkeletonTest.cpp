/*
 * Steps frames by hand over a small puppet built from JSON and checks its angles, its tints and
 * the moments at which waiting tasks go on. The tasks write a note after each wait, and Take()
 * empties the notes, so a check sees only what has happened since the last one.
 */
#include "engine/animation/Skeleton.h"

#include "engine/Frame.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "engine/tasks/Task.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace engine {
namespace {

using Json = nlohmann::ordered_json;

class Puppeteer {
public:
    // The name is taken by value, because the task uses it after it was suspended, when the
    // caller's string may be gone.
    Task<> Play(Skeleton& puppet, std::string clip, PlayData how = {})
    {
        co_await puppet.Play(clip, how);
        Note(clip);
    }
    Task<> PlayEmpty(Skeleton& puppet)
    {
        co_await puppet.PlayEmpty(200ms);
        Note("empty");
    }
    Task<> AwaitBow(Skeleton& puppet, std::string inClip)
    {
        co_await puppet.Raised({"bow"}, inClip);
        Note("bow in " + inClip);
    }

    void Note(const std::string& note) { _notes += note + ";"; }
    std::string Take() { return std::exchange(_notes, {}); }

private:
    std::string _notes;
};

// Members are built in the order of declaration: the animation must exist before the puppet is
// made, since FindAsset() hands out its address.
struct Theatre : AssetSource {
    Animation animation{"puppet", Json::parse(R"json({"clips": {
        "wave": {"length": 0.4, "tracks": {"arm:rotation": [[0, 0], [0.4, 40, "Linear"]]}, "events": [[0.3, "bow"]]},
        "nod": {"length": 0.4, "tracks": {"head:rotation": [[0, 0], [0.4, 20, "Linear"]]}},
        "blush": {"tracks": {"head:alpha": [[0, 1], [0.2, 0.5, "Linear"]]}},
        "hide": {"tracks": {"head:SpriteRenderer.enabled": [[0, true], [0.1, false]]}}
    }})json"),
                        *this};
    Container container{"theatre"};
    Template puppets{"puppet", Json::parse(R"json({
        "Skeleton": {"animation": "puppet"},
        "children": {
            "arm": {},
            "head": {"Transform": {"rotation": 3}, "SpriteRenderer": {"tint": "#FF0000"}}
        }
    })json"),
                     *this};
    Puppeteer& puppeteer = container.Create<Puppeteer>();
    Skeleton& puppet = puppets.Make<Skeleton>(container);
    Transform& arm = *puppet.transform().Find("arm");
    Transform& head = *puppet.transform().Find("head");

    void* FindAsset(TypeTag type, std::string_view) override
    {
        return type == TagOf<Animation>() ? &animation : nullptr;
    }
    void Run(int frames = 1, Seconds each = 100ms)
    {
        for (int i = 0; i < frames; ++i)
            Frame::Run(each);
    }
};

TEST(Skeleton, AwaitersGoOnAtTheFirstEndOrWhenTheirClipIsReplaced)
{
    Theatre it;
    Launch(it.puppeteer.Play(it.puppet, "wave", {.IsLooping = true}));
    Launch(it.puppeteer.Play(it.puppet, "nod", {.Track = 1}));
    it.Run(2);
    EXPECT_EQ(it.puppeteer.Take(), "");
    // After 0.2 s of 0.4 s both linear clips are halfway, at 20 of 40 and 10 of 20.
    EXPECT_FLOAT_EQ(it.arm.LocalAngles().z, 20);
    EXPECT_FLOAT_EQ(it.head.LocalAngles().z, 10);
    it.Run(2);
    EXPECT_EQ(it.puppeteer.Take(), "wave;nod;");
    EXPECT_TRUE(it.puppet.Playing()->IsComplete());
    it.Run();
    // At 0.5 s the loop is 0.1 s into its second run, while the other clip has ended and holds its
    // last value.
    EXPECT_FLOAT_EQ(it.arm.LocalAngles().z, 10);
    EXPECT_FLOAT_EQ(it.head.LocalAngles().z, 20);

    Launch(it.puppeteer.Play(it.puppet, "wave"));
    // Takes the same track from "wave", whose task goes on only in the next step, not within this
    // call.
    Launch(it.puppeteer.Play(it.puppet, "nod"));
    EXPECT_EQ(it.puppeteer.Take(), "");
    it.Run();
    EXPECT_EQ(it.puppeteer.Take(), "wave;");
    Launch(it.puppeteer.PlayEmpty(it.puppet));
    it.Run();
    // The first note comes from the replaced "nod", the second from the empty clip, which ends in
    // its first step.
    EXPECT_EQ(it.puppeteer.Take(), "nod;empty;");
    EXPECT_THROW(it.puppet.Play("dance"), std::logic_error);
}

TEST(Skeleton, HoldsNobodyUpWhenItIsDestroyed)
{
    Theatre it;
    Launch(it.puppeteer.Play(it.puppet, "wave", {.IsLooping = true}));
    // "nod" has no events, so only the destruction of the puppet can let this task go on.
    Launch(it.puppeteer.AwaitBow(it.puppet, "nod"));
    it.puppet.object().Destroy();
    it.Run();
    EXPECT_EQ(it.puppeteer.Take(), "");
    it.Run();
    EXPECT_EQ(it.puppeteer.Take(), "wave;bow in nod;");
}

TEST(Skeleton, LoopsGoOnThroughFramesOfAnyLength)
{
    Theatre it;
    TrackEntry& wave = it.puppet.Play("wave", {.IsLooping = true});
    int runs = 0;
    wave.OnComplete([&] { ++runs; });
    it.Run(613, 16.67ms);
    // 613 frames of 16.67 ms make 10.219 s, which is 25.5 runs of 0.4 s. Time() counts through all
    // runs instead of starting again with each.
    EXPECT_EQ(runs, 25);
    EXPECT_NEAR(wave.Time().count(), 613 * 0.01667f, 1e-3f);
}

TEST(Skeleton, EventsWakeWhoAwaitsThemInTheirClipOnly)
{
    Theatre it;
    Launch(it.puppeteer.AwaitBow(it.puppet, "wave"));
    Launch(it.puppeteer.AwaitBow(it.puppet, "nod"));
    it.puppet.Play("wave");
    // Half a second passes the event at 0.3 s. Both tasks await the same name, but only one names
    // the clip that raises it.
    it.Run(5);
    EXPECT_EQ(it.puppeteer.Take(), "bow in wave;");
}

TEST(Skeleton, FreezesPlaysBackwardsAndResets)
{
    Theatre it;
    it.puppet.Freeze("wave", 0.5f);
    // There is no such clip, so the pose of "wave" stays.
    it.puppet.Freeze("dance", 0.5f);
    Launch(it.puppeteer.AwaitBow(it.puppet, "wave"));
    it.Run(3);
    EXPECT_FLOAT_EQ(it.arm.LocalAngles().z, 20);

    it.puppet.Play("wave", {.IsReversed = true});
    it.Run();
    // Backwards from 0.4 s, one frame leads to 0.3 s, where the angle is 30 and the event lies.
    // The frozen clip raised nothing before.
    EXPECT_FLOAT_EQ(it.arm.LocalAngles().z, 30);
    EXPECT_EQ(it.puppeteer.Take(), "bow in wave;");
    it.puppet.ClearTracks();
    it.Run(2);
    EXPECT_FLOAT_EQ(it.arm.LocalAngles().z, 30);
    it.puppet.ResetPose();
    // Resetting writes the first values directly, without waiting for a frame.
    EXPECT_EQ(it.arm.LocalAngles().z, 0);
    EXPECT_EQ(it.puppet.Playing(), nullptr);
    EXPECT_EQ(it.puppet.Find("dance"), nullptr);
}

TEST(Skeleton, ItsTintLiesOnThoseOfItsParts)
{
    Theatre it;
    const SpriteRenderer& face = it.head.object().Get<SpriteRenderer>();
    it.puppet.SetTint({0.5f, 1, 1, 0.5f});
    // The part's red (1, 0, 0, 1) is multiplied by the tint, number by number.
    EXPECT_EQ(face.Tint(), (Color{0.5f, 0, 0, 0.5f}));
    it.puppet.Play("blush");
    it.Run(3);
    // The clip's alpha of 0.5 times the tint's 0.5 gives 0.25.
    EXPECT_EQ(face.Tint(), (Color{0.5f, 0, 0, 0.25f}));
    it.puppet.SetTint(White);
    // Red returns to the part's first value, but alpha stays at the 0.5 that the clip still sets.
    EXPECT_EQ(face.Tint(), (Color{1, 0, 0, 0.5f}));

    it.puppet.Play("hide");
    it.Run();
    EXPECT_FALSE(face.IsEnabled());
    // The channel names the SpriteRenderer, so the Transform on the same object stays enabled.
    EXPECT_TRUE(it.head.IsEnabled());
}

} // namespace
} // namespace engine
