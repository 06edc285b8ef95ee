/*
 * Runs work in forked processes, so that a crash or an endless loop costs only that one piece of
 * work. Each Program is a child and the reading end of a pipe, through which the child sends what
 * the work returned before it exits. RunInProcesses keeps at most one Program per core going,
 * polls their pipes and puts each Ending at the index of its work.
 */
#include "processes/Processes.h"

#include <algorithm>
#include <array>
#include <csignal>
#include <list>
#include <poll.h>
#include <stdexcept>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace tools {

namespace {

using Clock = std::chrono::steady_clock;

class Program {
public:
    Program(std::size_t index, const std::function<std::string(std::size_t)>& work) : _index(index)
    {
        std::array<int, 2> ends;
        if (pipe(ends.data()) != 0 || (_process = fork()) < 0)
            throw std::runtime_error("No further program can be started.");
        if (_process == 0) {
            // The child ends with its parent, also where only the parent is killed.
            prctl(PR_SET_PDEATHSIG, SIGKILL);
            const std::string report = work(index);
            // write() may take only a part of a long report, so this goes on with the rest.
            for (std::size_t sent = 0; sent < report.size();)
                sent += static_cast<std::size_t>(write(ends[1], report.data() + sent, report.size() - sent));
            // Unlike exit(), this neither runs the exit handlers copied from the parent nor
            // flushes its copied output buffers a second time.
            _exit(0);
        }
        // As long as the parent kept the writing end open, read() would never see the end of the
        // report.
        close(ends[1]);
        _report = ends[0];
    }
    ~Program() { close(_report); }
    Program(const Program&) = delete;
    Program& operator=(const Program&) = delete;

    std::size_t Index() const { return _index; }
    int Report() const { return _report; }
    Clock::duration Age() const { return Clock::now() - _start; }

    // Reads a part of the report. True when there is no more.
    bool Listen()
    {
        std::array<char, 65536> part;
        const ssize_t size = read(_report, part.data(), part.size());
        if (size > 0)
            _ending.Report.append(part.data(), static_cast<std::size_t>(size));
        // read() gives 0 once the child's end is closed, whether by a normal exit or by a crash.
        // End() tells the two apart.
        return size <= 0;
    }
    // Call it once, as it collects the child and moves the report out. A crash keeps what had
    // arrived of the report.
    Ending End()
    {
        int state = 0;
        waitpid(_process, &state, 0);
        if (!WIFEXITED(state) || WEXITSTATUS(state) != 0)
            _ending.kind = Ending::Kind::Crashed;
        return std::move(_ending);
    }
    Ending GiveUp()
    {
        kill(_process, SIGKILL);
        // Called only to collect the killed child, so that no zombie stays; its result is dropped.
        End();
        return {.kind = Ending::Kind::Hung};
    }

private:
    std::size_t _index;
    pid_t _process = 0;
    int _report = 0;
    Clock::time_point _start = Clock::now();
    Ending _ending;
};

} // namespace

std::string Ending::Fault() const
{
    switch (kind) {
    case Kind::Crashed:
        return "The game crashes.";
    case Kind::Hung:
        return "The game hangs.";
    default:
        return Report;
    }
}

std::vector<Ending> RunInProcesses(std::size_t count, std::chrono::seconds longest,
                                   const std::function<std::string(std::size_t index)>& work)
{
    std::vector<Ending> endings(count);
    std::list<Program> running;
    const std::size_t most = std::max(std::thread::hardware_concurrency(), 1u);
    for (std::size_t next = 0; next < count || !running.empty();) {
        while (next < count && running.size() < most)
            running.emplace_back(next++, work);
        std::vector<pollfd> reports;
        for (const Program& program : running)
            reports.push_back({.fd = program.Report(), .events = POLLIN});
        // The limit of 100 ms lets the ages be checked even when no child writes anything.
        poll(reports.data(), reports.size(), 100);

        // `reports` was built in the order of `running`, so both iterators move on together, also
        // past an erased program.
        auto report = reports.begin();
        for (auto program = running.begin(); program != running.end(); ++report) {
            // Any event counts, not only POLLIN, since a child that dies without a report may only
            // hang up. Each round reads up to 65536 bytes, so 150000 bytes need at least three.
            const bool isDone = report->revents != 0 && program->Listen();
            if (isDone || program->Age() > longest) {
                endings[program->Index()] = isDone ? program->End() : program->GiveUp();
                program = running.erase(program);
            } else {
                ++program;
            }
        }
    }
    return endings;
}

} // namespace tools
