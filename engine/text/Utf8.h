#pragma once

#include <string>
#include <string_view>

namespace engine {

// Takes the first letter from the text, which must not be empty. A broken one reads as U+FFFD.
char32_t TakeLetter(std::string_view& text);
void AppendLetter(std::string& text, char32_t letter);

} // namespace engine
