#pragma once

#include <cstddef>

namespace game {

// So far, by the whole program. Only benchmarks count them.
std::size_t AllocationCount();
// What the whole program holds now, as the system sees it.
double ReadMegabytes();

} // namespace game
