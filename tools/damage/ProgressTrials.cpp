/*
 * Plays one simulated life per trial, each in a process of its own, against a server that was
 * ordered to misbehave, and then compares what player and server know. A trial is an order for the
 * server, a seed for the player's acts and their number. The player must be saved on the server
 * before the order is given, and again after a restart, or the comparison would say nothing.
 * Faults travel back as text, empty if there is none.
 */
#include "damage/ProgressTrials.h"

#include "damage/Choice.h"
#include "engine/testing/CaughtLog.h"
#include "online/ServerManager.h"
#include "processes/Processes.h"
#include "testing/GameServer.h"
#include "testing/HastyPlayer.h"

namespace tools {

namespace {

using namespace game;

constexpr std::chrono::seconds LongestTrial(1200);

struct Trial {
    // The order that the server gets, such as "trouble 500 all 3".
    std::string Kind;
    unsigned Seed = 0;
    int Acts = 0;

    std::string Name() const { return fmt::format("{}, seed {}", Kind, Seed); }
};

std::vector<Trial> ListTrials(std::size_t most)
{
    std::vector<Trial> trials;
    // Ten seeds for each of eleven kinds make 110 trials. With `most` at 100, Choose() takes 100 /
    // 11 = 9 seeds of each kind, 99 in all.
    for (unsigned seed = 1; seed <= 10; ++seed)
        for (const char* kind :
             {"401", "403", "500", "empty", "html", "cut", "half", "nonsense", "level", "episode", "coins"})
            trials.push_back({.Kind = fmt::format("trouble {} all 3", kind), .Seed = seed, .Acts = 6});
    if (most <= 1000)
        return trials;
    // The game waits ten seconds for an answer.
    trials.push_back({.Kind = "delay 11", .Seed = 1, .Acts = 6});
    // Rare faults only show in a long life.
    trials.push_back({.Kind = "trouble 500 all 3", .Seed = 11, .Acts = 300});
    return trials;
}

// Empty where all is well.
std::string FindFault(const Trial& trial)
{
    GameServer server;
    TestGame game(server.Content());
    const auto start = [&] {
        return game.RunUntilIn(SceneType::Meta) && game.WaitUntil([&] {
            return game.Scene().Get<ServerManager>().SaveStatus() == SessionServerSaveStatus::Saved;
        });
    };
    game.BeginAtLevel(12);
    if (!start())
        return "The server doesn't get to know the player.";
    HastyPlayer player(game, trial.Seed);
    server.Order(trial.Kind);
    for (int i = 0; i < trial.Acts; ++i)
        player.Act();
    server.Order("trouble");
    server.Order("delay");
    // The new start has to bring a save to the server once more before the two are compared.
    game.Restart();
    if (!start())
        return "The server doesn't hear from the player any more.";

    return player.FindDifference(server);
}

// An exception counts as a fault too, as its text becomes the answer.
std::string Run(const Trial& trial)
try {
    const engine::testing::CaughtLog quiet;
    return FindFault(trial);
} catch (const std::exception& error) {
    return error.what();
}

} // namespace

bool TryGameServer(std::size_t most)
{
    const std::vector<Trial> trials = Choose(ListTrials(most), most);
    const std::vector<Ending> endings =
        RunInProcesses(trials.size(), LongestTrial, [&](std::size_t i) { return Run(trials[i]); });
    std::size_t faults = 0;
    for (std::size_t i = 0; i < trials.size(); ++i) {
        const std::string fault = endings[i].Fault();
        if (fault.empty())
            continue;
        ++faults;
        fmt::print("{}: {}\n", trials[i].Name(), fault);
    }
    fmt::print("{} lives with a failing game server: {} ended with two progresses\n", trials.size(), faults);
    return faults == 0;
}

} // namespace tools
