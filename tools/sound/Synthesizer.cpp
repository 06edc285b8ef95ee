// Makes one of the game's sounds: `synthesize NAME FILE.wav`.

#include "sound/Recipes.h"

#include <algorithm>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <fstream>

namespace sound {

Recipes& AllRecipes()
{
    static Recipes recipes;
    return recipes;
}

bool AddRecipes(Recipes recipes)
{
    AllRecipes().merge(recipes);
    // merge() leaves behind the recipes whose names are already taken.
    for (const auto& [name, recipe] : recipes) {
        std::fprintf(stderr, "There are two sounds '%s'.\n", name.c_str());
        std::exit(1);
    }
    return true;
}

} // namespace sound

namespace {

// As 16-bit mono.
bool Write(const std::string& path, const sound::Samples& samples, double volume)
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
    const sound::Recipes& recipes = sound::AllRecipes();
    const auto found = count == 3 ? recipes.find(arguments[1]) : recipes.end();
    if (found == recipes.end()) {
        std::fprintf(stderr, "synthesize NAME FILE.wav makes one of these sounds:\n");
        for (const auto& [name, recipe] : recipes)
            std::fprintf(stderr, "    %s\n", name.c_str());
        return 1;
    }
    return Write(arguments[2], found->second.Make(), found->second.Volume) ? 0 : 1;
}
