#pragma once

#include <string>

namespace engine {

// A name that nobody else has: "3f2b9c1e-5d47-4a0b-9c3e-1b7f60d2a845".
std::string MakeGuid();

} // namespace engine
