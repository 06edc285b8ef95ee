#pragma once

#include <cstddef>

namespace tools {

// Lets a server on this machine send false answers about the game's bundles, and damages the bundles that the
// game has downloaded. Says when the game is left without a part of its content. Runs about `most` trials.
bool TryServer(std::size_t most);

} // namespace tools
