/*
 * Reads from the arguments which trials to run and about how many, and turns their result into the
 * exit code: 0 if all went well, 1 for a loss, a fault or an exception, 2 if the usage was
 * printed.
 */
#include "damage/ProgressTrials.h"
#include "damage/SaveTrials.h"
#include "damage/ServerTrials.h"

#include <cstdio>
#include <cstdlib>
#include <exception>
#include <limits>
#include <string_view>

namespace {

constexpr const char* usage =
    R"(Damages what players own in every way that a disk, a crash, another program or a server could, starts the
game on it and says what was lost:

  damage                              All trials, which takes minutes
  damage 100                          About 100 trials each of saves, downloads and progress
  damage "closed: user.db is empty"   One of the saves, with the game's log
  damage progress 100                 Only those with tools/server
)";

} // namespace

int main(int count, char** arguments)
try {
    if (count > 1 && arguments[1][0] == '-') {
        std::fputs(usage, stderr);
        return 2;
    }
    const bool isOnlyProgress = count > 1 && arguments[1] == std::string_view("progress");
    // `isOnlyProgress` counts as 1 here and moves the number one place on: "damage progress 100"
    // has it in arguments[2]. Text that doesn't begin with a number gives 0, and is taken as the
    // name of a single trial below.
    const int most = count > 1 + isOnlyProgress ? std::atoi(arguments[1 + isOnlyProgress])
                                                : std::numeric_limits<int>::max();
    if (isOnlyProgress)
        return tools::TryGameServer(static_cast<std::size_t>(most)) ? 0 : 1;
    if (most <= 0)
        return tools::TrySave(arguments[1]) ? 0 : 1;
    // All three run before their results are joined, so a loss in one doesn't keep the others from
    // being tried.
    const bool areSavesSafe = tools::TrySaves(static_cast<std::size_t>(most));
    const bool isContentSafe = tools::TryServer(static_cast<std::size_t>(most));
    const bool isProgressKnown = tools::TryGameServer(static_cast<std::size_t>(most));
    return areSavesSafe && isContentSafe && isProgressKnown ? 0 : 1;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
