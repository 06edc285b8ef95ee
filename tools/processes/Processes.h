#pragma once

#include <chrono>
#include <functional>
#include <string>
#include <vector>

namespace tools {

// How work ended that ran in a process of its own.
struct Ending {
    enum class Kind { Done, Crashed, Hung };

    Kind kind = Kind::Done;
    // The text that the work returned.
    std::string Report;

    // Only for work that reports faults: its report, or that the game crashed or hung. Empty if all is well.
    std::string Fault() const;
};

// Calls `work` for each index below `count`, each time in a fork of this process and on all cores at once.
// Calls that take longer than `longest` are killed.
std::vector<Ending> RunInProcesses(std::size_t count, std::chrono::seconds longest,
                                   const std::function<std::string(std::size_t index)>& work);

} // namespace tools
