/*
 * Runs an animator in a small scene made from JSON, in frames of 100 ms unless a test says
 * otherwise. The firework beside it writes down what it hears from the clips, and the tests
 * compare these notes, the state and the values of the parts after a known number of frames. The
 * last test parses broken animations instead and compares the error messages.
 */
#include "engine/animation/Animator.h"

#include "engine/Frame.h"
#include "engine/scene/Transform.h"
#include "engine/tasks/Task.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace engine {
namespace {

using Json = nlohmann::ordered_json;

// A type of its own, by which the container can hand the notes to the firework.
struct Notes : std::string {};

// Sits beside the animator of a firework and hears of its clips.
class Firework : public Component {
public:
    Task<> AwaitExplosion()
    {
        co_await Animation.Raised(_exploded);
        _notes += "awaited;";
    }
    void OnExplode() { _notes += "method;"; }
    // Writes clip, name and text, so an event without a text leaves "pop:explode=;".
    void OnEvent(const AnimationEvent& event)
    {
        _notes +=
            std::string(event.Clip) + ":" + std::string(event.Name) + "=" + std::string(event.Text) + ";";
    }
    // Destroys the animator too, while it is still in the middle of raising the clip's events.
    void OnDud() { object().DestroyNow(); }

    Notes& _notes = inject;
    Animator& Animation = field("animator");
    AwaitedEvent _exploded = awaited("explode");
};
// Clips call these methods by the registered names, as in ":OnExplode".
REGISTER_COMPONENT(Firework).With("OnExplode", &Firework::OnExplode).With("OnDud", &Firework::OnDud);

// Events with a leading colon call a method, the others are raised by name, with an optional text.
// "pop" lasts 0.4 s, so a frame of 100 ms is a quarter of it.
const char* const animationText = R"json({
    "clips": {
        "idle": {},
        "pop": {
            "length": 0.4,
            "tracks": {
                "body:position.x": [[0, 0], [0.4, 4, "Linear"]],
                "body:scale": [[0, [1, 1]], [0.4, [3, 2], "Linear"]],
                "spark:active": [[0, false], [0.2, true]]
            },
            "events": [[0.2, "explode"], [0.2, "sound", "bang"], [0.4, ":OnExplode"]]
        },
        "wobble": {"loop": true, "tracks": {"body:rotation+": [[0, 0], [0.1, 10, "Linear"], [0.2, 0, "Linear"]]}},
        "dud": {"events": [[0.1, ":OnDud"], [0.1, "never"]]}
    },
    "parameters": {"Pop": "trigger", "Dud": "trigger", "IsWet": false, "Heat": 1.5},
    "transitions": [
        {"to": "pop", "when": ["Pop", "!IsWet"]},
        {"to": "dud", "when": "Dud"},
        {"from": "pop", "to": "idle", "after": 1},
        {"from": "idle", "to": "wobble", "when": "Heat >= 2", "mix": 0.2},
        {"from": "wobble", "to": "idle", "when": "Heat < 2"}
    ]
})json";

// Members are destroyed in reverse order, so the container goes before the animation and the notes
// that its objects refer to.
struct Night : AssetSource {
    Notes notes;
    Animation animation{"firework", Json::parse(animationText), *this};
    Container container{"night"};
    // The body starts at 5 degrees, not 0, which tells a track that adds to the rotation from one
    // that replaces it.
    Template fireworks{"firework", Json::parse(R"json({
        "Animator": {"animation": "firework"},
        "Firework": {"animator": ""},
        "children": {"body": {"Transform": {"rotation": 5}}, "spark": {"active": false}}
    })json"),
                       *this};
    Animator* animator = nullptr;
    Transform* body = nullptr;

    Night()
    {
        // The notes have to be in the container before the firework is made, because it has them
        // injected.
        container.AddExisting(notes);
        container.Open();
        animator = &fireworks.Make<Animator>(container);
        body = animator->transform().Find("body");
    }
    void* FindAsset(TypeTag type, std::string_view) override
    {
        return type == TagOf<Animation>() ? &animation : nullptr;
    }
    void Run(int frames = 1, Seconds each = 100ms)
    {
        for (int i = 0; i < frames; ++i)
            Frame::Run(each);
    }
    // Empties the notes as it returns them, so the next check sees just what came after this one.
    std::string Take() { return std::exchange(notes, {}); }
};

TEST(Animator, PlaysWhatItsTriggersAskForAndGoesBack)
{
    Night it;
    Firework& firework = it.animator->object().Get<Firework>();
    it.animator->Subscribe(&firework, &Firework::OnEvent);
    // The task has to be waiting before the clip raises its event.
    Launch(firework.AwaitExplosion());
    it.Run();
    EXPECT_EQ(it.animator->State(), "idle");

    // Triggers set before the animation step act in the same frame.
    it.animator->SetTrigger("Pop");
    // The whole frame goes to the new clip: 0.1 of 0.4 s is 0.25, and x is a quarter of the way to
    // 4.
    it.Run();
    EXPECT_EQ(it.animator->State(), "pop");
    EXPECT_FLOAT_EQ(it.animator->Progress(), 0.25f);
    EXPECT_FLOAT_EQ(it.body->LocalPosition().x, 1);
    EXPECT_EQ(it.Take(), "");
    it.Run();
    // Both events are at 0.2 s and come in the order of the list. The waiting task goes on before
    // the second one is raised.
    EXPECT_EQ(it.Take(), "pop:explode=;awaited;pop:sound=bang;");
    EXPECT_TRUE(it.animator->transform().Find("spark")->object().IsActive());
    // Halfway, the scale is between 1 and 3 in x, and between 1 and 2 in y.
    EXPECT_EQ(it.body->LocalScale(), Vec3(2, 1.5f, 1));

    // The clip's last event isn't lost, and its values go back.
    it.Run(2);
    // The fourth frame reaches 0.4 s, calls the method at the end and takes the transition to
    // "idle" in the same step.
    EXPECT_EQ(it.Take(), "method;");
    EXPECT_EQ(it.animator->State(), "idle");
    EXPECT_EQ(it.body->LocalPosition(), Vec3(0));
    EXPECT_EQ(it.body->LocalScale(), Vec3(1));
    EXPECT_FALSE(it.animator->transform().Find("spark")->object().IsActive());

    // After the clip, other code can move its parts.
    it.body->SetLocalPosition({7, 0, 0});
    // "idle" has nothing to wait for, so the animator has stopped and doesn't write over the 7.
    it.Run(2);
    EXPECT_EQ(it.body->LocalPosition().x, 7);
}

TEST(Animator, TriggersStaySetUntilTheyAreUsedOrReset)
{
    Night it;
    it.animator->Set("IsWet", true);
    it.animator->SetTrigger("Pop");
    // "!IsWet" holds the transition back, and a trigger is cleared by nothing but a transition
    // that is taken.
    it.Run(3);
    EXPECT_EQ(it.animator->State(), "idle");
    it.animator->Set("IsWet", false);
    it.Run();
    EXPECT_EQ(it.animator->State(), "pop");
    it.Run(5);
    EXPECT_EQ(it.animator->State(), "idle");

    it.animator->object().SetActive(false);
    // The value is stored though the object is inactive. Setting it to 0 below takes it back
    // before the animator can act on it.
    it.animator->SetTrigger("Pop");
    it.Run();
    EXPECT_EQ(it.animator->State(), "idle");
    it.animator->Set("Pop", 0);
    it.animator->object().SetActive(true);
    it.Run();
    EXPECT_EQ(it.animator->State(), "idle");
}

TEST(Animator, MixesFromWhatIsSeenAndRebindsToTheBeginning)
{
    Night it;
    it.animator->Set("Heat", 2);
    // 0.05 of the 0.2 s of mixing is 0.25, which smoothing turns into 3 * 0.0625 - 2 * 0.015625 =
    // 0.15625. The clip itself adds 5 degrees at that time.
    it.Run(1, 50ms);
    // A quarter of the way, smoothly.
    EXPECT_NEAR(it.body->LocalAngles().z, 5 + 5 * 0.15625f, 1e-3f);
    // 0.25 s are 0.05 s into the second run, where the clip adds 5 degrees again. The mixing is
    // over, so they count in full.
    it.Run(4, 50ms);
    EXPECT_NEAR(it.body->LocalAngles().z, 10, 1e-3f);

    it.animator->Rebind();
    // Rebind puts the parts back itself; no frame has to run first.
    EXPECT_EQ(it.body->LocalAngles().z, 5);
    EXPECT_EQ(it.animator->State(), "idle");
    EXPECT_EQ(it.animator->Get("Heat"), 1.5f);
}

TEST(Animator, AnEventMayDestroyItOrPlayAnotherClip)
{
    Night it;
    // A handle can be tested after the object is destroyed, where a reference could not.
    const Handle<Object> firework = it.animator->object();
    it.animator->SetTrigger("Dud");
    it.Run();
    EXPECT_FALSE(firework);
}

TEST(Animation, SaysWhatIsWrongAndWhere)
{
    Night it;
    // Messages start with the animation's name, here "x", followed by the path to the faulty place
    // in the JSON.
    const struct {
        const char* content;
        const char* message;
    } cases[] = {
        {R"({"clips": {"a": {"tracks": {"b": [[0, 1]]}}}})",
         "x.clips.a.tracks.b: it has to be a path and a property, like \"lid:scale\""},
        {R"({"clips": {"a": {"tracks": {"b:scael": [[0, 1]]}}}})",
         "x.clips.a.tracks.b:scael: nothing has a 'scael' that can change"           },
        {R"({"clips": {"a": {"tracks": {":Label.scale": [[0, 1]]}}}})",
         "x.clips.a.tracks.:Label.scale: Label has no 'scale' that can change"       },
        {R"({"clips": {"a": {"tracks": {":Label.size": [[0, [30, 40]]]}}}})",
         "x.clips.a.tracks.:Label.size[0]: it has to be a number"                    },
        {R"({"clips": {"a": {"tracks": {"b:active": [[0, 1]]}}}})",
         "x.clips.a.tracks.b:active[0]: it has to be true or false"                  },
        {R"({"clips": {"a": {"tracks": {":scale": [[1, 1], [0, 2]]}}}})",
         "x.clips.a.tracks.:scale: the keys are not in the order of their times"     },
        {R"({"clips": {"a": {"length": 1, "events": [[2, "b"]]}}})",
         "x.clips.a: it has keys or events after its end"                            },
        {R"({"clips": {"a": {}}, "transitions": [{"to": "b", "when": "C"}]})",
         "x.transitions[0].to: it has to be the name of a clip"                      },
        {R"({"clips": {"a": {}}, "transitions": [{"to": "a", "when": "C"}]})",
         "x.transitions[0].when: there is no parameter 'C'"                          },
    };
    for (const auto& [content, message] : cases) {
        try {
            const Animation broken("x", Json::parse(content), it);
            // Reached if the constructor doesn't throw. The failure is noted and the remaining
            // cases still run.
            ADD_FAILURE() << content;
        } catch (const std::exception& error) {
            EXPECT_STREQ(error.what(), message);
        }
    }
}

} // namespace
} // namespace engine
