#pragma once

#include <cstddef>

namespace tools {

// Lets players play by chance while their server fails now and then in every way that it can, and says when
// the two don't know the same progress in the end. About so many trials.
bool TryGameServer(std::size_t most);

} // namespace tools
