#pragma once

#include <csignal>
#include <sys/resource.h>

namespace engine::testing {

// While it lives, this program can't write into any file.
class FullDisk {
public:
    FullDisk()
    {
        std::signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &_usual);
        const rlimit full{.rlim_cur = 0, .rlim_max = _usual.rlim_max};
        setrlimit(RLIMIT_FSIZE, &full);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &_usual); }
    FullDisk(const FullDisk&) = delete;
    FullDisk& operator=(const FullDisk&) = delete;

private:
    rlimit _usual;
};

} // namespace engine::testing
