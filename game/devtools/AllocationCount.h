#pragma once

#include <cstddef>

namespace game {

// Number of memory allocations since the program started. Both functions exist only in benchmarks.
std::size_t AllocationCount();
// Resident memory of the process.
double ReadMegabytes();

} // namespace game
