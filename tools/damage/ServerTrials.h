#pragma once

#include <cstddef>

namespace tools {

// Lets a server on this machine lie to the game about its bundles, and damages what the game keeps of them.
// Says when the game is left without a part of its content. About so many trials.
bool TryServer(std::size_t most);

} // namespace tools
