#pragma once

#include <cstddef>

namespace game {

// So far, by the whole program. Only benchmarks count them.
std::size_t AllocationCount();

} // namespace game
