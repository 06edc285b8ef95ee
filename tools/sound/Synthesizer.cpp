// Makes one of the game's sounds: `synthesize NAME FILE.wav`. `synthesize --list FILE` writes the names of
// all sounds, each with the source file that has its recipe.

#include "sound/Recipes.h"

#include <algorithm>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>

namespace sound {

Recipes& AllRecipes()
{
    // Created at the first call, because recipes are added while static variables are initialised,
    // in no fixed order between files. A global map might not exist yet.
    static Recipes recipes;
    return recipes;
}

bool AddRecipes(Recipes recipes, std::source_location source)
{
    for (auto& [name, recipe] : recipes)
        recipe.Source = std::filesystem::path(source.file_name()).filename();
    AllRecipes().merge(recipes);
    // merge() leaves behind the recipes whose names are already taken.
    for (const auto& [name, recipe] : recipes) {
        std::fprintf(stderr, "There are two sounds '%s'.\n", name.c_str());
        // This happens before main(), so a doubled name stops the program whatever it was asked
        // for.
        std::exit(1);
    }
    return true;
}

} // namespace sound

namespace {

// As 16-bit mono.
bool Write(const std::string& path, const sound::Samples& samples, double volume)
{
    // Not 0, so that silent or empty samples don't cause a division by zero.
    double loudest = 1e-9;
    for (const double sample : samples)
        loudest = std::max(loudest, std::abs(sample));

    std::string data;
    const auto add = [&](std::uint32_t value, int bytes) {
        // The lowest byte comes first, as WAV requires.
        for (int i = 0; i < bytes; ++i)
            data += static_cast<char>(value >> (8 * i));
    };
    const auto size = static_cast<std::uint32_t>(samples.size() * 2);
    data += "RIFF";
    // What follows this field: 4 bytes for WAVE, 24 for the format chunk, 8 for the head of the
    // data chunk, then the samples.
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
    // The loudest sample lands at volume * 32767, so 0.5 gives about 16384. Negative values wrap
    // around, and their two lowest bytes are the 16-bit two's complement: -1 becomes FF FF.
    for (const double sample : samples)
        add(static_cast<std::uint32_t>(std::lround(sample / loudest * volume * 32767)), 2);

    std::ofstream file(path, std::ios::binary);
    file << data;
    // Closing writes what is still buffered, so that a full disk shows in fail().
    file.close();
    return !file.fail();
}

bool WriteList(const std::string& path)
{
    std::ofstream file(path);
    for (const auto& [name, recipe] : sound::AllRecipes())
        file << name << ' ' << recipe.Source << '\n';
    file.close();
    return !file.fail();
}

} // namespace

int main(int count, char** arguments)
{
    if (count != 3) {
        std::fprintf(stderr, "synthesize NAME FILE.wav\nsynthesize --list FILE\n");
        return 1;
    }
    const std::string name = arguments[1];
    if (name == "--list")
        return WriteList(arguments[2]) ? 0 : 1;
    const auto found = sound::AllRecipes().find(name);
    if (found == sound::AllRecipes().end()) {
        std::fprintf(stderr, "There is no sound '%s'.\n", name.c_str());
        return 1;
    }
    return Write(arguments[2], found->second.Make(), found->second.Volume) ? 0 : 1;
}
