#pragma once

#include "engine/Types.h"

#include <optional>
#include <string_view>
#include <vector>

namespace engine {

// Off for what players write: then angle brackets are text like any other.
enum class Markup { Off, On };

// Reads a text letter by letter, with the look that its tags give them:
//     <color=#FF4747>12</color>   also with an alpha: #FF474780
//     <size=95%>X</size>          of the text's size, or <size=30> whatever that is
//     <sprite=1>                  a picture from the label's list
// Unclosed tags apply to the end. Anything else in angle brackets is text.
class RichTextReader {
public:
    struct FontSize {
        bool IsRelative = true;
        float Value = 1;
    };
    struct Letter {
        char32_t Code = 0;
        // A picture's index in the list.
        std::optional<std::size_t> Picture;
        std::optional<Color> Tint;
        FontSize Size;
    };
    static constexpr char32_t PictureCode = 0xFFFC;

    void Begin(std::string_view text, Markup markup, std::size_t pictureCount);
    // False at the end.
    bool Next(Letter& letter);

private:
    bool TakeTag(Letter& letter);

    std::string_view _rest;
    Markup _markup = Markup::On;
    std::size_t _pictureCount = 0;
    std::vector<Color> _colors;
    std::vector<FontSize> _sizes;
};

} // namespace engine
