#pragma once

#include <cstddef>

namespace game {

// Number of memory allocations since the program started. Only benchmarks are linked with these two
// functions.
std::size_t AllocationCount();
// Resident memory of the process.
double ReadMegabytes();

} // namespace game
