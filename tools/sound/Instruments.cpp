/*
 * Computes the basic sounds from which the recipes are put together. Make asks a function for one
 * sample after the other, in order of time; Tone and Band rely on that, because they carry their
 * state from sample to sample and need an object of their own for each voice. Mix and its wrapper
 * Joined lay finished sounds over each other. Sums are not limited here, so loudness is up to the
 * volumes passed in.
 */
#include "sound/Instruments.h"

#include <algorithm>
#include <array>
#include <cstdint>

namespace sound {

double Fade(double time, double length, double attack, double steepness)
{
    // Three factors: a straight rise from 0, an exponential fall, and a straight line to 0 over
    // the last 4 ms, which prevents a click where the sound is cut. With steepness 6 the fall
    // reaches exp(-6), about 0.0025, at the end.
    return std::min(1.0, time / attack) * std::exp(-steepness * time / length) *
           std::clamp((length - time) / 0.004, 0.0, 1.0);
}

double Noise()
{
    static std::uint32_t state = 1;
    // Unsigned arithmetic wraps at 2^32 by definition, which the sequence needs. The fixed start
    // makes runs repeat as long as the calls come in the same order.
    state = state * 1664525u + 1013904223u;
    // The upper 24 bits, scaled to -1 up to just below 1; Coin needs that 1 is never reached.
    return static_cast<double>(state >> 8) / (1 << 23) - 1;
}

double Band::Next(double sample, double pitch, double narrowness)
{
    // This form of the filter is stable for any narrowness and for all pitches below half the sample rate.
    constexpr double highestPitch = 0.45 * SamplesPerSecond;
    // The tangent grows without bound towards half the sample rate, hence the limit of 19845 Hz on
    // the pitch.
    const double step = std::tan(std::numbers::pi * std::min(pitch, highestPitch) / SamplesPerSecond);
    // `narrowness` must be above 0. It also sets the level: at the pitch itself the output is
    // `narrowness` times as strong as the input.
    const double band = (_band + step * (sample - _low)) / (1 + step * (step + 1 / narrowness));
    const double low = _low + step * band;
    // The two fields are the memory of the integrators, not the last outputs. Both must be updated
    // once per sample, after `band` and `low` are known.
    _band = 2 * band - _band;
    _low = 2 * low - _low;
    return band;
}

void Mix(Samples& into, const Samples& other, double start, double volume)
{
    // `start` must not be negative. Parts of a sample are dropped: 0.035 s is 1543.5 samples and
    // becomes 1543.
    const auto first = static_cast<std::size_t>(start * SamplesPerSecond);
    // Never shrinks `into`, and fills a gap before `start` with silence. `into` and `other` must
    // be different objects, or the resize would change both.
    into.resize(std::max(into.size(), first + other.size()));
    for (std::size_t i = 0; i < other.size(); ++i)
        into[first + i] += volume * other[i];
}

Samples Joined(Samples first, const Samples& second, double start, double volume)
{
    // `first` is a copy, so the caller's sound stays as it was.
    Mix(first, second, start, volume);
    return first;
}

double PitchOf(int halfTonesAboveC)
{
    // Twelve half tones double the pitch: 12 gives 1046.5 Hz, -12 gives 261.6 Hz.
    return 523.25 * std::exp2(halfTonesAboveC / 12.0);
}

Samples Bubble(double pitch, double length)
{
    Tone tone, overtone;
    return Make(length, [&](double t) {
        // Rises to 3.4 times the pitch, quickly at first: 420 Hz ends near 1428 Hz. The overtone
        // needs a Tone of its own, because each adds up its own phase.
        const double now = pitch * (1 + 2.4 * std::pow(t / length, 0.6));
        return Fade(t, length, 0.002, 5) * (tone.Next(now) + 0.25 * overtone.Next(2 * now)) +
               0.2 * Noise() * std::exp(-t * 900);
    });
}

Samples Bell(double pitch, double length)
{
    return Make(length, [=](double t) {
        // The overtones are no whole multiples of the pitch, which sounds like metal, and the
        // higher they are the sooner they die away.
        return Fade(t, length, 0.002, 5) * std::sin(Circle * pitch * t) +
               0.35 * Fade(t, length, 0.001, 11) * std::sin(Circle * 3.98 * pitch * t) +
               0.12 * Fade(t, length, 0.001, 20) * std::sin(Circle * 9.1 * pitch * t);
    });
}

Samples Marimba(double pitch, double length)
{
    return Make(length, [=](double t) {
        return Fade(t, length, 0.003, 6) * std::sin(Circle * pitch * t) +
               0.18 * Fade(t, length, 0.002, 25) * std::sin(Circle * 3.93 * pitch * t);
    });
}

Samples Coin()
{
    // A pentatonic scale: whichever coins sound together are in tune.
    constexpr std::array notes{24, 26, 28, 31, 33};
    // From 0 to just below 1, so that the index stays between 0 and 4.
    const double chance = (Noise() + 1) / 2;
    return Bell(PitchOf(notes[static_cast<std::size_t>(chance * notes.size())]), 0.22);
}

Samples Whoosh(double length, double lowest, double highest)
{
    Band first, second;
    return Make(length, [&](double t) {
        // The exponent 0.8 moves the peak forward to 42 % of the length. The pitch follows the
        // same curve, there and back; if `highest` is below `lowest`, it dips instead.
        const double bell = std::pow(std::sin(std::numbers::pi * std::pow(t / length, 0.8)), 2);
        const double pitch = lowest + (highest - lowest) * bell;
        return bell * second.Next(first.Next(Noise(), pitch, 2), pitch, 1.2);
    });
}

Samples Boom(double length)
{
    Band band;
    Tone tone;
    return Make(length, [&](double t) {
        // The pitch drops from 180 Hz towards 50 Hz and is near 98 Hz after 1/16 s.
        const double thump = 0.8 * Fade(t, length, 0.002, 6) * tone.Next(50 + 130 * std::exp(-t * 16));
        const double crackle =
            Fade(t, length, 0.001, 8) * band.Next(Noise(), 250 + 3200 * std::exp(-t * 9), 0.9);
        // tanh squeezes the loud sum into -1 to 1 and roughens it.
        return std::tanh(2.2 * (thump + 1.7 * crackle));
    });
}

Samples Knock(double pitch)
{
    Tone tone;
    return Make(0.07, [&](double t) {
        // Starts an octave too high and is within 4 % of `pitch` after about 20 ms.
        return Fade(t, 0.07, 0.001, 7) * tone.Next(pitch * (1 + std::exp(-t * 160))) +
               0.15 * Noise() * std::exp(-t * 1500);
    });
}

Samples Melody(const std::vector<int>& halfTones, double pause, double length)
{
    Samples melody;
    for (std::size_t i = 0; i < halfTones.size(); ++i)
        Mix(melody, Bell(PitchOf(halfTones[i]), length), pause * static_cast<double>(i), 0.8);
    return melody;
}

Samples Whistle(std::vector<int> halfTones, double note)
{
    const double length = note * static_cast<double>(halfTones.size());
    // The last note is doubled so that `index + 1` exists for it too; it glides to itself.
    // `halfTones` must not be empty, and the length is taken before this line, so the extra note
    // adds no time.
    halfTones.push_back(halfTones.back());
    Tone tone;
    Band breath;
    return Make(length, [&](double t) {
        // With three notes the list now has four entries and `place` stays at or below 2.999, so
        // `index` is at most 2.
        const double place = std::min(t / note, static_cast<double>(halfTones.size()) - 1.001);
        const auto index = static_cast<std::size_t>(place);
        // A note holds for 70 % of its time and then slides. With notes of 0.12 s, at 0.1 s
        // `place` is 0.833 and `glide` 0.44.
        const double glide = std::clamp((place - static_cast<double>(index) - 0.7) / 0.3, 0.0, 1.0);
        const double from = PitchOf(halfTones[index]), to = PitchOf(halfTones[index + 1]);
        const double pitch = (from + (to - from) * glide) * (1 + 0.006 * std::sin(Circle * 5.5 * t));
        const double air = std::min({1.0, t / 0.03, (length - t) / 0.05});
        return air * (0.85 + 0.15 * std::cos(Circle * place)) *
               (tone.Next(pitch) + 0.08 * breath.Next(Noise(), pitch, 4));
    });
}

} // namespace sound
