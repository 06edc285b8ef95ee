/*
 * Measures the stages of a frame apart and together: moving sprites, listing them, sorting and
 * batching them, and taking the whole picture. Four of the benchmarks build a Swarm, whose endless
 * tweens advance only in Frame::Run(), so those that leave it out of their loop work on sprites
 * that stand still. The particle benchmark has its own container and draws its systems into a list
 * without a camera.
 */
#include "engine/Frame.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/Template.h"
#include "engine/scene/Transform.h"

#include <benchmark/benchmark.h>
#include <nlohmann/json.hpp>

namespace engine {
namespace {

constexpr int spriteCount = 2000;

// Two thousand sprites of 8 pixels on 540 x 960, each moved, turned and scaled all the time.
struct Swarm {
    Swarm()
    {
        // Stops here rather than measure without a screen to draw on.
        if (!Screen::Open({.mode = Screen::Mode::Hidden}))
            throw std::runtime_error("There is no OpenGL ES.");
        camera.SetSize(480);
        for (int i = 0; i < spriteCount; ++i)
            Add(i);
    }

    void Add(int i)
    {
        Object& object = Object::Make(container, "sprite");
        auto& renderer = object.Add<SpriteRenderer>();
        renderer.SetSprite(&sprite);
        // 7919 and 2000 have no common factor, so each order from 0 to 1999 occurs once.
        // Neighbours get distant orders, such as 0, 1919 and 1838, which gives the sorting real
        // work.
        renderer.SetSortingOrder(i * 7919 % spriteCount);

        Transform& transform = object.transform();
        // 50 columns and 40 rows around the middle: x from -245 to 245, y from -390 to 390.
        // Another spriteCount changes the number of rows.
        const auto x = static_cast<float>(i % 50) * 10 - 245, y = static_cast<float>(i / 50) * 20 - 390;
        transform.SetPosition({x, y, 0});
        // Seven durations from 0.5 to 1.1 s keep the sprites from moving in step.
        const Seconds duration(0.5f + static_cast<float>(i % 7) * 0.1f);
        transform.MoveTo({-x, y + 60, 0}, duration).SetLoops(Endless, Loop::Yoyo);
        transform.RotateBy(360, duration).SetLoops(Endless);
        transform.ScaleTo(2, duration).SetLoops(Endless, Loop::Yoyo);
    }

    // The order of the members matters: the camera is made in the container, the texture from the
    // pixels, and the sprite points to the texture.
    Container container;
    Camera& camera = Object::Make(container, "camera").Add<Camera>();
    const std::vector<std::uint8_t> pixels = std::vector<std::uint8_t>(8 * 8 * 4, 200);
    const Texture texture{8, 8, pixels};
    const Sprite sprite{
        .texture = &texture, .Size = {8, 8},
             .PixelsPerUnit = 1
    };
};

// The tweens of a frame, for comparison.
void SwarmMoves(benchmark::State& state)
{
    Swarm swarm;
    for (auto _ : state)
        Frame::Run(16ms);
}
BENCHMARK(SwarmMoves)->Unit(benchmark::kMicrosecond);

void SwarmIsListed(benchmark::State& state)
{
    Swarm swarm;
    Frame::Run(16ms);
    DrawList list;
    for (auto _ : state) {
        // Without this the quads of all earlier rounds would pile up in the list.
        list.Clear();
        swarm.camera.Draw(list);
    }
}
BENCHMARK(SwarmIsListed)->Unit(benchmark::kMicrosecond);

void SwarmIsSortedAndBatched(benchmark::State& state)
{
    Swarm swarm;
    DrawList list;
    // Filled once, outside the loop, so that only Arrange() is measured.
    swarm.camera.Draw(list);
    for (auto _ : state)
        benchmark::DoNotOptimize(list.Arrange().size());
}
BENCHMARK(SwarmIsSortedAndBatched)->Unit(benchmark::kMicrosecond);

// A hundred pops at once, as when half the board explodes.
void FourThousandParticles(benchmark::State& state)
{
    // The template below names no assets, so a source that finds nothing is enough.
    struct : AssetSource {
        void* FindAsset(TypeTag, std::string_view) override { return nullptr; }
    } assets;
    const Template pop("pop", nlohmann::ordered_json::parse(R"({"ParticleSystem": {"effect": {
        "bursts": [{"count": 40}], "life": 1000000, "speed": [1, 2], "gravity": 5, "spin": [10, 90],
        "colorsOverLife": ["#FFFFFF", "#FF9900"], "sizeOverLife": [[0, 1], [1, 0]]
    }}})"),
                       assets);
    Container container;
    std::vector<ParticleSystem*> systems;
    for (int i = 0; i < 100; ++i) {
        // Each system plays one burst of 40, which makes 4000 particles in 100 systems. Their long
        // life keeps the number steady while the benchmark runs.
        systems.push_back(&pop.Make<ParticleSystem>(container));
        systems.back()->Play();
    }
    DrawList list;
    for (auto _ : state) {
        Frame::Run(16ms);
        list.Clear();
        for (ParticleSystem* system : systems)
            system->Draw(list, 0);
        benchmark::DoNotOptimize(list.Arrange().size());
    }
}
BENCHMARK(FourThousandParticles)->Unit(benchmark::kMicrosecond);

// All of it, with the software renderer's work where there is no graphics card.
void WholeFrame(benchmark::State& state)
{
    Swarm swarm;
    for (auto _ : state) {
        Frame::Run(16ms);
        benchmark::DoNotOptimize(Screen::TakePicture().Pixels.data());
    }
}
// The fixed count gives each run the same 600 * 16 ms = 9.6 s of movement.
BENCHMARK(WholeFrame)->Unit(benchmark::kMillisecond)->Iterations(600);

} // namespace
} // namespace engine
