#pragma once

#include <cmath>
#include <numbers>
#include <vector>

// Synthesizes sounds by arithmetic alone.
namespace sound {

constexpr double SamplesPerSecond = 44100;
constexpr double Circle = 2 * std::numbers::pi;

using Samples = std::vector<double>;

// A value for each moment, given in seconds.
template <class Wave> Samples Make(double length, Wave wave)
{
    Samples samples(static_cast<std::size_t>(length * SamplesPerSecond));
    for (std::size_t i = 0; i < samples.size(); ++i)
        samples[i] = wave(static_cast<double>(i) / SamplesPerSecond);
    return samples;
}

// The volume of a note at a time: it rises during `attack`, falls faster the greater `steepness` is, and ends
// at `length`.
double Fade(double time, double length, double attack, double steepness);
// From -1 to 1, the same in every run.
double Noise();

// A tone whose pitch may change from moment to moment.
class Tone {
public:
    double Next(double pitch)
    {
        _phase += Circle * pitch / SamplesPerSecond;
        return std::sin(_phase);
    }

private:
    double _phase = 0;
};

// Lets through what lies around a pitch: the narrower, the more it sings.
class Band {
public:
    double Next(double sample, double pitch, double narrowness);

private:
    double _low = 0;
    double _band = 0;
};

void Mix(Samples& into, const Samples& other, double start, double volume = 1);
Samples Joined(Samples first, const Samples& second, double start, double volume = 1);

// 0 is the C at 523 Hz.
double PitchOf(int halfTonesAboveC);

// A bubble: its pitch runs up while it dies.
Samples Bubble(double pitch, double length = 0.13);
// A small bar of metal or glass.
Samples Bell(double pitch, double length = 0.5);
// A bar of wood under a soft mallet.
Samples Marimba(double pitch, double length = 0.3);
// A coin falls on others.
Samples Coin();
// Air: noise through a band that rises and falls.
Samples Whoosh(double length, double lowest, double highest);
// A deep thump with crackle on it.
Samples Boom(double length);
// A finger on something wooden.
Samples Knock(double pitch);
// Bells one after the other.
Samples Melody(const std::vector<int>& halfTones, double pause, double length);
// The cook is pleased and whistles a few notes, gliding from one to the next.
Samples Whistle(std::vector<int> halfTones, double note);

} // namespace sound
