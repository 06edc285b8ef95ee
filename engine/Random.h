#pragma once

#include <array>
#include <cstdint>

namespace engine {

// A generator of chance. Its algorithm (xoshiro128++, seeded by splitmix64) never changes: stored seeds must
// give the same results in every later version.
template <class Stream> class RandomStream {
public:
    using State = std::array<std::uint32_t, 4>;

    static void Seed(std::int32_t seed);
    static State GetState();
    static void SetState(const State& state);

    // From min to max - 1 or, if max is below min, from min down to max + 1. Equal bounds give min.
    static int Range(int min, int max);
    // From min to max, both included.
    static float Range(float min, float max);
    // From 0 to 1, both included.
    static float Value();
    static bool Chance(float probability) { return Value() < probability; }

    // For the algorithms of the standard library.
    using result_type = std::uint32_t;
    static constexpr result_type min() { return 0; }
    static constexpr result_type max() { return UINT32_MAX; }
    result_type operator()() const { return Next(); }

private:
    static std::uint32_t Next();
    static State _state;
};

// For everything that affects the course of the game: the same seed must give the same game.
using Random = RandomStream<struct GameStream>;
// For everything else, like a wink, a cheer or the time of a request. Their number depends on how long the
// player thinks and must not affect the game.
using SideRandom = RandomStream<struct SideStream>;

extern template class RandomStream<GameStream>;
extern template class RandomStream<SideStream>;

} // namespace engine
