#include "engine/Frame.h"
#include "engine/Object.h"
#include "engine/Transform.h"

#include <benchmark/benchmark.h>

namespace engine {
namespace {

// Frames in which a thousand objects move. Compare it with the same writes without tweens.
void ThousandTweenSteps(benchmark::State& state)
{
    Container container;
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

} // namespace
} // namespace engine
