/*
 * Runs particle systems built from JSON through frames of 0.1 seconds and checks their counts and
 * the places of the quads they draw. ParticleScene makes the components, RunFrames() moves the
 * clock that they share, and Places() reads the result from a DrawList.
 */
#include "engine/graphics/ParticleSystem.h"

#include "engine/Frame.h"
#include "engine/scene/Template.h"
#include "engine/scene/Transform.h"

#include <glm/geometric.hpp>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace engine {
namespace {

struct ParticleScene : AssetSource {
    void* FindAsset(TypeTag, std::string_view) override { return nullptr; }

    ParticleSystem& Make(const std::string& effect)
    {
        const Template source(
            "effect", nlohmann::ordered_json::parse(R"({"ParticleSystem": {"effect": )" + effect + "}}"),
            *this);
        // The template ends with this function, but the component still holds the effect through
        // its shared pointer.
        return source.Make<ParticleSystem>(container);
    }

    Container container;
};

void RunFrames(int count)
{
    for (int i = 0; i < count; ++i)
        Frame::Run(Seconds(0.1f));
}

// The middle of each particle.
std::vector<Vec2> Places(ParticleSystem& system)
{
    DrawList list;
    system.Draw(list, 0);
    std::vector<Vec2> places;
    // A quad has four vertices, of which the first and third are opposite corners.
    for (std::size_t i = 0; i < list.Vertices().size(); i += 4)
        places.push_back((list.Vertices()[i].Position + list.Vertices()[i + 2].Position) * 0.5f);
    return places;
}

TEST(ParticleSystem, PlaysUntilItsLastParticleIsGone)
{
    ParticleScene it;
    ParticleSystem& system = it.Make(R"({
        "duration": 0.4, "rate": 10, "life": 0.35, "delay": 0.1,
        "bursts": [{"count": 3}, {"at": 0.2, "repetitions": 2, "interval": 0.1}]
    })");
    EXPECT_FALSE(system.IsPlaying());

    system.Play();
    std::vector<int> counts;
    for (; system.IsPlaying() && counts.size() < 20; RunFrames(1))
        counts.push_back(system.Count());
    // The first frame uses up the delay. The second brings the burst of 3 and one particle of the
    // rate, so 4. In the fifth the 3 reach an age of 0.4, beyond their life of 0.35: 7 - 3 + 2 =
    // 6.
    EXPECT_EQ(counts, (std::vector{0, 0, 4, 5, 7, 6, 5, 3, 1}));

    // Particles live on after Stop().
    system.Play();
    RunFrames(2);
    system.Stop();
    RunFrames(1);
    EXPECT_EQ(system.Count(), 4);
    system.Clear();
    EXPECT_FALSE(system.IsPlaying());

    system.Play();
    RunFrames(3);
    system.object().SetActive(false);
    // Disabling takes effect with the next advance, so one frame has to run.
    RunFrames(1);
    EXPECT_FALSE(system.IsPlaying());
}

TEST(ParticleSystem, FliesByTheClock)
{
    ParticleScene it;
    ParticleSystem& system = it.Make(R"({
        "bursts": [{}], "arc": 0, "speed": 2, "life": 2, "gravity": 1, "driftX": 0.5,
        "speedOverLife": [[0, 1], [0.5, 0]]
    })");
    system.Play();
    RunFrames(10);
    // After 1 second, half the life, the speed of 2 has sunk evenly to 0, which makes 1 upwards.
    // Gravity takes away 1 * 1 * 1 / 2 = 0.5, and the drift adds 0.5 sideways.
    const Vec2 place = Places(system).at(0);
    EXPECT_NEAR(place.x, 0.5f, 1e-4f);
    EXPECT_NEAR(place.y, 1 - 0.5f, 1e-4f);

    // Turned about, it is thrown downwards and still falls down.
    system.transform().SetRotation(180);
    EXPECT_NEAR(Places(system).at(0).y, -1 - 0.5f, 1e-4f);
}

TEST(ParticleSystem, FollowsItsObjectOrStaysInTheWorld)
{
    ParticleScene it;
    ParticleSystem& near = it.Make(R"({"bursts": [{}], "speed": 0})");
    ParticleSystem& left = it.Make(R"({"rate": 40, "speed": 0, "space": "World"})");
    near.Play();
    left.Play();
    for (ParticleSystem* system : {&near, &left})
        system->transform().SetPosition({4, 0, 0});
    RunFrames(1);
    near.transform().SetPosition({8, 0, 0});
    EXPECT_EQ(Places(near).at(0), Vec2(8, 0));

    // A fast object leaves no gaps within a frame.
    const std::vector<Vec2> places = Places(left);
    // A rate of 40 gives 4 particles in 0.1 seconds. The oldest has an age of 0.075, three
    // quarters of the way back from 4 to 0, so it lies at 1.
    ASSERT_EQ(places.size(), 4u);
    for (std::size_t i = 0; i < places.size(); ++i)
        EXPECT_NEAR(places[i].x, static_cast<float>(i) + 1, 0.01f);
}

TEST(ParticleSystem, MovesAlikeWithTheSameSeed)
{
    ParticleScene it;
    const std::string same = R"("bursts": [{"count": 4}], "speed": [1, 3], "life": [1, 2])";
    ParticleSystem& fire = it.Make("{" + same + "}");
    // Differing tints and spins must not shift the random numbers that decide the flight.
    ParticleSystem& shadow = it.Make("{" + same + R"(, "tints": ["#000000", "#111111"], "spin": [1, 9]})");
    for (ParticleSystem* system : {&fire, &shadow}) {
        system->SetSeed(7);
        system->Play();
    }
    // Without a seed every play differs.
    ParticleSystem& other = it.Make("{" + same + "}");
    other.Play();
    RunFrames(3);
    for (std::size_t i = 0; i < 4; ++i) {
        EXPECT_LT(glm::distance(Places(fire).at(i), Places(shadow).at(i)), 1e-4f);
        EXPECT_GT(glm::distance(Places(fire).at(i), Places(other).at(i)), 1e-4f);
    }
}

TEST(ParticleSystem, CopiesShareTheirEffectUntilOneChangesIt)
{
    ParticleScene it;
    const Template source(
        "effect", nlohmann::ordered_json::parse(R"({"ParticleSystem": {"effect": {"rate": 5}}})"), it);
    auto& first = source.Make<ParticleSystem>(it.container);
    auto& second = source.Make<ParticleSystem>(it.container);
    EXPECT_EQ(&first.Effect(), &second.Effect());
    // The effect has several holders here, so it is copied before the change.
    first.ChangeEffect().Rate = 9;
    EXPECT_EQ(first.Effect().Rate, 9);
    EXPECT_EQ(second.Effect().Rate, 5);
}

} // namespace
} // namespace engine
