#pragma once

#include <chrono>
#include <functional>
#include <string>
#include <vector>

namespace tools {

// How work ended that ran as a program of its own.
struct Ending {
    enum class Kind { Done, Crashed, Hung };

    Kind kind = Kind::Done;
    // What the work answered.
    std::string Report;

    // For work that answers what is wrong with the game. Empty where all is well.
    std::string Fault() const;
};

// Does so many pieces of work, as many at a time as there are cores, and gives up on those that take too
// long.
std::vector<Ending> RunApart(std::size_t count, std::chrono::seconds longest,
                             const std::function<std::string(std::size_t index)>& work);

} // namespace tools
