#pragma once

#include <algorithm>
#include <atomic>
#include <cstddef>
#include <thread>
#include <vector>

namespace tools {

// Does the work for every number below the count, on all cores. It must not throw.
template <class Work> void InParallel(std::size_t count, Work work)
{
    std::atomic<std::size_t> next = 0;
    std::vector<std::jthread> threads(std::min<std::size_t>(count, std::thread::hardware_concurrency()));
    for (std::jthread& thread : threads)
        thread = std::jthread([&] {
            for (std::size_t i = next++; i < count; i = next++)
                work(i);
        });
}

} // namespace tools
