/*
 * Times drawing and touch search on a canvas with 500 pictures in 50 groups. Each benchmark builds
 * its own HomeScreen, whose constructor draws once, so the timed loop starts with a tree that has
 * already been collected.
 */
#include "engine/ui/Canvas.h"

#include "engine/scene/Object.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

#include <benchmark/benchmark.h>

namespace engine {
namespace {

// 50 panels of 10 pictures.
struct HomeScreen {
    HomeScreen()
    {
        for (int i = 0; i < 50; ++i) {
            auto& panel = Object::Make<CanvasGroup>(container, "panel", &canvas.transform());
            for (int j = 0; j < 10; ++j)
                last = &Object::Make<Image>(container, "picture", &panel.transform());
        }
        last->SetTouchTarget(true);
        Draw();
    }

    void Draw()
    {
        list.Clear();
        Canvas::Prepare();
        Canvas::DrawAll(list);
    }

    // Comes before `canvas`, whose initializer already makes an object in it.
    Container container;
    Canvas& canvas = Object::Make<Canvas>(container, "canvas");
    Image* last;
    DrawList list;
};

void DrawCanvas(benchmark::State& state)
{
    HomeScreen it;
    for (auto _ : state)
        it.Draw();
}
BENCHMARK(DrawCanvas)->Unit(benchmark::kMicrosecond);

void DrawChangedCanvas(benchmark::State& state)
{
    HomeScreen it;
    bool isActive = false;
    for (auto _ : state) {
        // exchange() returns the old value, so the passes alternate between off and on, beginning
        // with off. Each pass draws one picture more or less than the pass before.
        it.last->object().SetActive(std::exchange(isActive, !isActive));
        it.Draw();
    }
}
BENCHMARK(DrawChangedCanvas)->Unit(benchmark::kMicrosecond);

void DrawMovingCanvas(benchmark::State& state)
{
    HomeScreen it;
    for (auto _ : state) {
        // The canvas has no parent, so this writes back the scale it already has.
        it.canvas.transform().SetLocalScale(it.canvas.ScaleFactor());
        it.Draw();
    }
}
BENCHMARK(DrawMovingCanvas)->Unit(benchmark::kMicrosecond);

void FindWhatATouchHits(benchmark::State& state)
{
    HomeScreen it;
    std::vector<Canvas::Hit> hits;
    for (auto _ : state)
        Canvas::FindHits({270, 480}, hits);
}
BENCHMARK(FindWhatATouchHits)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace engine
