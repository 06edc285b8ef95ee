// Makes the game's sounds from nothing but arithmetic: `synthesize NAME FILE.wav`.

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <fstream>
#include <functional>
#include <map>
#include <numbers>
#include <string>
#include <vector>

namespace {

constexpr double samplesPerSecond = 44100;
constexpr double circle = 2 * std::numbers::pi;

using Samples = std::vector<double>;

// A value for each moment, given in seconds.
template <class Wave> Samples Make(double length, Wave wave)
{
    Samples samples(static_cast<std::size_t>(length * samplesPerSecond));
    for (std::size_t i = 0; i < samples.size(); ++i)
        samples[i] = wave(static_cast<double>(i) / samplesPerSecond);
    return samples;
}

// Rises within the attack, falls ever slower and is silent at the end.
double Fade(double time, double length, double attack, double steepness)
{
    return std::min(1.0, time / attack) * std::exp(-steepness * time / length) *
           std::clamp((length - time) / 0.004, 0.0, 1.0);
}

double Noise()
{
    static std::uint32_t state = 1;
    state = state * 1664525u + 1013904223u;
    return static_cast<double>(state >> 8) / (1 << 23) - 1;
}

// A tone whose pitch may change from moment to moment.
class Tone {
public:
    double Next(double pitch)
    {
        _phase += circle * pitch / samplesPerSecond;
        return std::sin(_phase);
    }

private:
    double _phase = 0;
};

// Lets through what lies around a pitch: the narrower, the more it sings.
class Band {
public:
    double Next(double sample, double pitch, double narrowness)
    {
        const double step =
            2 * std::sin(std::numbers::pi * std::min(pitch, samplesPerSecond / 6.5) / samplesPerSecond);
        _low += step * _band;
        _band += step * (sample - _low - _band / narrowness);
        return _band;
    }

private:
    double _low = 0;
    double _band = 0;
};

void Mix(Samples& into, const Samples& other, double start, double volume = 1)
{
    const auto first = static_cast<std::size_t>(start * samplesPerSecond);
    into.resize(std::max(into.size(), first + other.size()));
    for (std::size_t i = 0; i < other.size(); ++i)
        into[first + i] += volume * other[i];
}

double PitchOf(int halfTonesAboveC)
{
    return 523.25 * std::exp2(halfTonesAboveC / 12.0);
}

// A bubble: its pitch runs up while it dies.
Samples Bubble(double pitch, double length = 0.13)
{
    Tone tone, overtone;
    return Make(length, [&](double t) {
        const double now = pitch * (1 + 2.4 * std::pow(t / length, 0.6));
        return Fade(t, length, 0.002, 5) * (tone.Next(now) + 0.25 * overtone.Next(2 * now)) +
               0.2 * Noise() * std::exp(-t * 900);
    });
}

// A small bar of metal or glass.
Samples Bell(double pitch, double length = 0.5)
{
    return Make(length, [=](double t) {
        return Fade(t, length, 0.002, 5) * std::sin(circle * pitch * t) +
               0.35 * Fade(t, length, 0.001, 11) * std::sin(circle * 3.98 * pitch * t) +
               0.12 * Fade(t, length, 0.001, 20) * std::sin(circle * 9.1 * pitch * t);
    });
}

// Air: noise through a band that rises and falls.
Samples Whoosh(double length, double lowest, double highest)
{
    Band first, second;
    return Make(length, [&](double t) {
        const double bell = std::pow(std::sin(std::numbers::pi * std::pow(t / length, 0.8)), 2);
        const double pitch = lowest + (highest - lowest) * bell;
        return bell * second.Next(first.Next(Noise(), pitch, 2), pitch, 1.2);
    });
}

// A deep thump with crackle on it.
Samples Boom(double length)
{
    Band band;
    Tone tone;
    return Make(length, [&](double t) {
        const double thump = Fade(t, length, 0.002, 6) * tone.Next(38 + 110 * std::exp(-t * 16));
        const double crackle =
            Fade(t, length, 0.001, 8) * band.Next(Noise(), 250 + 3200 * std::exp(-t * 9), 0.9);
        return std::tanh(2.2 * (thump + 1.3 * crackle));
    });
}

// A finger on something wooden.
Samples Knock(double pitch)
{
    Tone tone;
    return Make(0.07, [&](double t) {
        return Fade(t, 0.07, 0.001, 7) * tone.Next(pitch * (1 + std::exp(-t * 160))) +
               0.15 * Noise() * std::exp(-t * 1500);
    });
}

// Bells one after the other.
Samples Melody(const std::vector<int>& halfTones, double pause, double length)
{
    Samples melody;
    for (std::size_t i = 0; i < halfTones.size(); ++i)
        Mix(melody, Bell(PitchOf(halfTones[i]), length), pause * static_cast<double>(i), 0.8);
    return melody;
}

Samples Joined(Samples first, const Samples& second, double start, double volume = 1)
{
    Mix(first, second, start, volume);
    return first;
}

struct Recipe {
    // Of the loudest moment, from 0 to 1.
    double Volume;
    std::function<Samples()> Make;
};

std::map<std::string, Recipe> Recipes()
{
    std::map<std::string, Recipe> recipes{
        {"sfx_button",            {0.4, [] { return Knock(420); }}                                    },
        {"sfx_popup_open",        {0.4, [] { return Whoosh(0.3, 300, 1600); }}                        },
        {"sfx_popup_close",       {0.35, [] { return Whoosh(0.25, 250, 1000); }}                      },
        {"sfx_coin",              {0.5, [] { return Melody({16, 21}, 0.07, 0.45); }}                  },
        {"sfx_swap",              {0.35, [] { return Whoosh(0.18, 500, 1800); }}                      },
        {"sfx_wrong_move_return", {0.4, [] { return Joined(Knock(260), Knock(200), 0.09); }}          },
        {"sfx_invalid_move",      {0.4, [] { return Knock(180); }}                                    },
        {"sfx_explosion",         {0.8, [] { return Boom(0.9); }}                                     },
        {"sfx_rocket",            {0.6, [] { return Whoosh(0.6, 400, 3200); }}                        },
        {"sfx_level_win",         {0.6, [] { return Melody({0, 4, 7, 12, 16}, 0.11, 0.9); }}          },
        {"sfx_level_lose",        {0.5, [] { return Melody({7, 3, 0, -5}, 0.2, 0.8); }}               },
        {"sfx_star",              {0.5, [] { return Joined(Bell(PitchOf(19), 0.7), Bubble(500), 0); }}},
    };
    for (int i = 0; i < 3; ++i)
        recipes["sfx_match_item_pop_" + std::to_string(i + 1)] = {0.5, [=] { return Bubble(340 + 45 * i); }};
    // One for each step of a cascade, higher and higher.
    const int steps[] = {0, 2, 4, 7, 9, 12, 14, 16};
    for (std::size_t i = 0; i < std::size(steps); ++i)
        recipes["sfx_match_item_pop_auto_" + std::to_string(i + 1)] = {
            0.5, [pitch = PitchOf(steps[i])] { return Joined(Bell(pitch), Bubble(380), 0, 0.5); }};
    return recipes;
}

// As 16-bit mono.
bool Write(const std::string& path, const Samples& samples, double volume)
{
    double loudest = 1e-9;
    for (const double sample : samples)
        loudest = std::max(loudest, std::abs(sample));

    std::string data;
    const auto add = [&](std::uint32_t value, int bytes) {
        for (int i = 0; i < bytes; ++i)
            data += static_cast<char>(value >> (8 * i));
    };
    const auto size = static_cast<std::uint32_t>(samples.size() * 2);
    data += "RIFF";
    add(36 + size, 4);
    data += "WAVEfmt ";
    add(16, 4);
    add(1, 2);
    add(1, 2);
    add(44100, 4);
    add(88200, 4);
    add(2, 2);
    add(16, 2);
    data += "data";
    add(size, 4);
    for (const double sample : samples)
        add(static_cast<std::uint32_t>(std::lround(sample / loudest * volume * 32767)), 2);

    std::ofstream file(path, std::ios::binary);
    file << data;
    file.close();
    return !file.fail();
}

} // namespace

int main(int count, char** arguments)
{
    const std::map<std::string, Recipe> recipes = Recipes();
    const auto found = count == 3 ? recipes.find(arguments[1]) : recipes.end();
    if (found == recipes.end()) {
        std::fprintf(stderr, "synthesize NAME FILE.wav makes one of these sounds:\n");
        for (const auto& [name, recipe] : recipes)
            std::fprintf(stderr, "    %s\n", name.c_str());
        return 1;
    }
    return Write(arguments[2], found->second.Make(), found->second.Volume) ? 0 : 1;
}
