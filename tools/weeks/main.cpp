#include "processes/Processes.h"
#include "weeks/Player.h"

#include <cstdio>
#include <cstdlib>
#include <limits>

namespace {

using namespace tools;

constexpr std::chrono::seconds LongestLife(3 * 3600);

// Says how it ends as soon as it does.
void Say(const Life& life, const std::string& end)
{
    fmt::print("Player {}: {}\n", life.Seed, end);
    std::fflush(stdout);
}

// Empty where all is well.
std::string Live(const Life& life)
try {
    Say(life, Player(life).Live());
    return {};
} catch (const std::exception& error) {
    Say(life, error.what());
    return error.what();
}

// Every other one has a server, and every third has no patience.
std::vector<Life> ListLives(unsigned players, int levels)
{
    std::vector<Life> lives;
    for (unsigned seed = 1; seed <= players; ++seed)
        lives.push_back(
            {.Seed = seed, .LastLevel = levels, .HasServer = seed % 2 == 0, .IsImpatient = seed % 3 == 0});
    // Short lives end in the first city, so two more begin in later ones.
    constexpr int later = 20;
    if (levels < later)
        for (const char* const city : {"ep02_tokyo", "ep03_arctic"})
            lives.push_back({.Seed = ++players, .LastLevel = later + levels, .City = city});
    return lives;
}

constexpr const char* usage =
    R"(Lets players live through the whole game, side by side, with all that a player meets in weeks, and says
when one of them owns something else than he should or can't go on:

  weeks         Twelve players, from the first start to the last city's end
  weeks 3 8     Three players for eight levels, and as many levels in each of the later cities
  weeks 3 8 2   Only the second of these, who tells what he does
)";

} // namespace

int main(int count, char** arguments)
try {
    if (count > 1 && std::atoi(arguments[1]) <= 0) {
        fmt::print(stderr, "{}", usage);
        return 2;
    }
    const int players = count > 1 ? std::atoi(arguments[1]) : 12;
    const int levels = count > 2 ? std::atoi(arguments[2]) : std::numeric_limits<int>::max();
    std::vector<Life> lives = ListLives(static_cast<unsigned>(players), levels);
    if (count > 3) {
        lives = {lives.at(static_cast<std::size_t>(std::atoi(arguments[3]) - 1))};
        lives.front().IsLoud = true;
    }
    const std::vector<Ending> endings =
        RunInProcesses(lives.size(), LongestLife, [&](std::size_t i) { return Live(lives[i]); });
    int faults = 0;
    for (std::size_t i = 0; i < lives.size(); ++i) {
        const std::string fault = endings[i].Fault();
        // Lives that have come to their end have said how themselves.
        if (endings[i].kind != Ending::Kind::Done)
            Say(lives[i], fault);
        faults += fault.empty() ? 0 : 1;
    }
    fmt::print("{} lives, {} of them ended with a fault\n", lives.size(), faults);
    return faults == 0 ? 0 : 1;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
