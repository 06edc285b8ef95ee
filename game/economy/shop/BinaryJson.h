#pragma once

#include "engine/data/Json.h"

#include <string>
#include <string_view>

namespace game {

using namespace engine;

// JSON as the device keeps the shop's prices. Each value begins with a byte that names its kind:
//     1 list     its length in four bytes, then the values
//     2 object   the same, with a text before each value
//     3 text     its length in bytes, seven bits in each byte and the lowest first, then UTF-8
//     4 number   a double
//     5 null
//     6 flag     a byte
// All numbers have their lowest byte first.
std::string WriteBinaryJson(const Json& json);

// Throws a JsonError where a part is missing or makes no sense. Whatever comes behind the value is passed
// over.
Json ReadBinaryJson(std::string_view bytes);

} // namespace game
