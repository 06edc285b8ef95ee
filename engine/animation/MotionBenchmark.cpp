/*
 * Measures what a frame of 16 ms costs with many moving objects, driven by tweens, by hand or by
 * animators, and what it costs to make short tweens and animators. Objects that should not count
 * are made before the measured loop. The steps by hand run the same frame as the tweens, so the
 * difference between the two is the price of tweening.
 */
#include "engine/Frame.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Object.h"
#include "engine/scene/Transform.h"

#include <benchmark/benchmark.h>
#include <nlohmann/json.hpp>

namespace engine {
namespace {

// Frames in which a thousand objects move. Compare it with the same writes without tweens.
void ThousandTweenSteps(benchmark::State& state)
{
    Container container;
    // Endless tweens that go back and forth never finish, so later frames have as much to do as
    // the first.
    for (int i = 0; i < 1000; ++i)
        Object::Make(container, "it").transform().LocalMoveTo({1, 1, 0}, 1s).SetLoops(Endless, Loop::Yoyo);
    for (auto _ : state)
        Frame::Run(16ms);
}
BENCHMARK(ThousandTweenSteps);

void ThousandMovesByHand(benchmark::State& state)
{
    Container container;
    std::vector<Transform*> transforms;
    for (int i = 0; i < 1000; ++i)
        transforms.push_back(&Object::Make(container, "it").transform());
    float x = 0;
    for (auto _ : state) {
        Frame::Run(16ms);
        // Moves on in each frame, so that the writes don't just repeat the old position.
        x += 0.1f;
        for (Transform* transform : transforms)
            transform->SetLocalPosition({x, x, 0});
    }
}
BENCHMARK(ThousandMovesByHand);

// Made, played to its end within one frame and forgotten.
void ShortTween(benchmark::State& state)
{
    Container container;
    Transform& transform = Object::Make(container, "it").transform();
    for (auto _ : state) {
        transform.ScaleTo(2, 10ms);
        Frame::Run(16ms);
    }
}
BENCHMARK(ShortTween);

// The container is declared last and so is destroyed first, while the animation its animators
// refer to still exists.
struct Stage : AssetSource {
    Animation animation{"it", nlohmann::ordered_json::parse(R"json({
        "clips": {
            "rest": {},
            "move": {"loop": true, "tracks": {
                "body:position.y": [[0, 0], [0.3, 1], [0.6, 0]],
                "body:scale": [[0, 1], [0.3, 1.2], [0.6, 1]],
                "body/arm:rotation": [[0, 0], [0.2, 20], [0.4, -20], [0.6, 0]],
                "body/arm:active": [[0, true]]
            }}
        },
        "parameters": {"IsMoving": false},
        "transitions": [
            {"from": "rest", "to": "move", "when": "IsMoving"},
            {"from": "move", "to": "rest", "when": "!IsMoving"}
        ]
    })json"),
                        *this};
    Template thing{"it", nlohmann::ordered_json::parse(R"json({
        "Animator": {"animation": "it"}, "children": {"body": {"children": {"arm": {}}}}
    })json"),
                   *this};
    Container container;

    Stage() { container.Open(); }
    void* FindAsset(TypeTag, std::string_view) override { return &animation; }
};

// A hundred animators on four parts each, moving or at rest.
void HundredAnimatorSteps(benchmark::State& state)
{
    Stage stage;
    // With 0 the animators stay in "rest", which has no length and nothing to wait for, so they
    // stop after their first step and the later frames show the cost of idle ones. With 1 they
    // enter the looping "move" and keep moving.
    for (int i = 0; i < 100; ++i)
        stage.thing.Make<Animator>(stage.container).Set("IsMoving", static_cast<float>(state.range(0)));
    for (auto _ : state)
        Frame::Run(16ms);
}
BENCHMARK(HundredAnimatorSteps)->ArgName("moving")->Arg(0)->Arg(1);

// The time includes destroying it.
void MakeAnimator(benchmark::State& state)
{
    Stage stage;
    // Destroyed at once, so the container doesn't fill up from one round to the next.
    for (auto _ : state)
        stage.thing.Make(stage.container).DestroyNow();
}
BENCHMARK(MakeAnimator);

} // namespace
} // namespace engine
