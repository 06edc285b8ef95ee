#pragma once

#include <chrono>
#include <csignal>
#include <functional>
#include <stdexcept>
#include <sys/wait.h>
#include <unistd.h>

namespace engine::testing {

// Forks a process that calls prepare() once and then work() again and again, and kills it `delay` after
// prepare() has returned. Close all files that they use before this call.
inline void KillDuring(const std::function<void()>& prepare, const std::function<void()>& work,
                       std::chrono::microseconds delay)
{
    int report[2];
    if (pipe(report) != 0)
        throw std::runtime_error("There are no pipes.");
    const pid_t program = fork();
    if (program == 0) {
        prepare();
        [[maybe_unused]] const auto size = write(report[1], "!", 1);
        while (true)
            work();
    }
    close(report[1]);
    char mark = 0;
    const bool isReady = read(report[0], &mark, 1) == 1;
    close(report[0]);
    usleep(static_cast<useconds_t>(delay.count()));
    kill(program, SIGKILL);
    waitpid(program, nullptr, 0);
    if (!isReady)
        throw std::runtime_error("The program ended by itself.");
}

} // namespace engine::testing
