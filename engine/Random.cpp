/*
 * Draws pseudorandom numbers from four 32-bit words, kept separately for each stream, so drawing
 * from one doesn't move the other. Every number comes from Next, which moves the state on by one
 * step. Nothing is locked, so two threads must not use one stream at once.
 */
#include "engine/Random.h"

#include <bit>

namespace engine {

namespace {

constexpr std::array<std::uint32_t, 4> StateFrom(std::uint64_t seed)
{
    std::array<std::uint32_t, 4> state;
    for (std::size_t i = 0; i < state.size(); i += 2) {
        std::uint64_t mixed = seed += 0x9E3779B97F4A7C15ull;
        mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9ull;
        mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EBull;
        mixed ^= mixed >> 31;
        state[i] = static_cast<std::uint32_t>(mixed);
        state[i + 1] = static_cast<std::uint32_t>(mixed >> 32);
    }
    return state;
}

} // namespace

template <class Stream> RandomStream<Stream>::State RandomStream<Stream>::_state = StateFrom(1);

template <class Stream> void RandomStream<Stream>::Seed(std::int32_t seed)
{
    // Made unsigned at 32 bits first, so -1 becomes 4294967295 and isn't sign-extended to 64 bits.
    _state = StateFrom(static_cast<std::uint32_t>(seed));
}

template <class Stream> RandomStream<Stream>::State RandomStream<Stream>::GetState()
{
    return _state;
}

template <class Stream> void RandomStream<Stream>::SetState(const State& state)
{
    _state = state;
}

template <class Stream> std::uint32_t RandomStream<Stream>::Next()
{
    auto& [a, b, c, d] = _state;
    const std::uint32_t result = std::rotl(a + d, 7) + a;
    const std::uint32_t shifted = b << 9;
    c ^= a;
    d ^= b;
    b ^= c;
    a ^= d;
    c ^= shifted;
    d = std::rotl(d, 11);
    return result;
}

template <class Stream> int RandomStream<Stream>::Range(int min, int max)
{
    const std::int64_t span = std::int64_t{max} - min;
    const std::uint64_t size = static_cast<std::uint64_t>(span < 0 ? -span : span);
    // Scales 32 random bits to 0 up to size - 1: for Range(0, 10), a draw of 2147483648 gives
    // 2147483648 * 10 >> 32 = 5. For Range(5, 2) the size is 3, and the results are 5, 4 or 3.
    const auto offset = static_cast<std::int64_t>(Next() * size >> 32);
    return static_cast<int>(span < 0 ? min - offset : min + offset);
}

template <class Stream> float RandomStream<Stream>::Range(float min, float max)
{
    return min + (max - min) * Value();
}

template <class Stream> float RandomStream<Stream>::Value()
{
    // 24 bits are what a float between 0 and 1 holds exactly.
    return static_cast<float>(Next() >> 8) / 16777215.0f;
}

template class RandomStream<GameStream>;
template class RandomStream<SideStream>;

} // namespace engine
