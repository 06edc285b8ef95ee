/*
 * Reads and writes UTF-8 one code point at a time. Reading takes at least one byte even from
 * broken input, so a loop that runs until the text is empty comes to an end.
 */
#include "engine/text/Utf8.h"

#include <bit>

namespace engine {

namespace {

constexpr char32_t Broken = 0xFFFD;

} // namespace

char32_t TakeLetter(std::string_view& text)
{
    const auto first = static_cast<unsigned char>(text.front());
    text.remove_prefix(1);
    if (first < 0x80)
        return first;

    // The leading ones give the length: 0xE2 has three. A single one marks a following byte
    // without a start.
    const int length = std::countl_one(first);
    if (length < 2 || length > 4)
        return Broken;
    char32_t letter = first & (0x7Fu >> length);
    for (int i = 1; i < length; ++i) {
        // The unfitting byte stays in the text, as it may begin the next letter.
        if (text.empty() || (text.front() & 0xC0) != 0x80)
            return Broken;
        letter = letter << 6 | (text.front() & 0x3Fu);
        text.remove_prefix(1);
    }
    // Longer than needed, half of a pair, or beyond the last letter.
    constexpr char32_t smallest[] = {0x80, 0x800, 0x10000};
    const bool isLetter =
        letter >= smallest[length - 2] && letter <= 0x10FFFF && (letter & ~0x7FFu) != 0xD800;
    return isLetter ? letter : Broken;
}

void AppendLetter(std::string& text, char32_t letter)
{
    if (letter < 0x80) {
        text += static_cast<char>(letter);
        return;
    }
    const int following = letter < 0x800 ? 1 : letter < 0x10000 ? 2 : 3;
    // U+20AC has two following bytes: 0xE0 | 0x2 gives 0xE2.
    text += static_cast<char>((0xFF00u >> (following + 1) & 0xFF) | letter >> 6 * following);
    for (int i = following - 1; i >= 0; --i)
        text += static_cast<char>(0x80 | (letter >> 6 * i & 0x3F));
}

} // namespace engine
