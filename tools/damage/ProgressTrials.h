#pragma once

#include <cstddef>

namespace tools {

// Lets players play by chance while their server fails now and then in every way that it can, and says when
// player and server don't know the same progress in the end. Runs about `most` trials.
bool TryGameServer(std::size_t most);

} // namespace tools
