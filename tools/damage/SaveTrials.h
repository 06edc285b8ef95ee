#pragma once

#include <cstddef>
#include <string_view>

namespace tools {

// Damages a rich save in every way, starts the game on each damaged save and says what was lost. Runs about
// `most` trials. False where too much was lost or a player couldn't go on.
bool TrySaves(std::size_t most);
// The trial of that name, with the game's log.
bool TrySave(std::string_view name);

} // namespace tools
