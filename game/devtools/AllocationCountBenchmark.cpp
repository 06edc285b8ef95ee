/*
 * Replaces the global operator new so that it counts its calls and allocates with malloc, which is
 * why both deletes must call free, and reads resident memory from Linux's process statistics.
 */
#include "devtools/AllocationCount.h"

#include <cstdlib>
#include <fstream>
#include <new>

namespace {

std::size_t allocations = 0;

} // namespace

void* operator new(std::size_t size)
{
    ++allocations;
    if (void* const memory = std::malloc(size))
        return memory;
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept
{
    std::free(memory);
}

void operator delete(void* memory, std::size_t) noexcept
{
    std::free(memory);
}

std::size_t game::AllocationCount()
{
    return allocations;
}

double game::ReadMegabytes()
{
    std::ifstream file("/proc/self/statm");
    double all = 0, resident = 0;
    file >> all >> resident;
    // The file counts pages, taken here as 4096 bytes: 25000 pages give 102.4.
    return resident * 4096 / 1e6;
}
