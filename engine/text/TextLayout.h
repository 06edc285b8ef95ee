#pragma once

#include "engine/text/RichText.h"
#include "engine/text/Typeface.h"
#include "engine/ui/Alignment.h"

#include <span>

namespace engine {

enum class Wrapping { Off, On };
// What happens to a text that its area doesn't hold.
enum class Overflow { Visible, Ellipsis };

struct TextFormat {
    float Size = 36;
    // Where it is below Size, a text that doesn't fit gets the largest size between the two at which it does.
    float SmallestSize = 36;
    // A part of the font's own distance of lines.
    float LineSpacing = 1;
    Alignment alignment = Alignment::Center;
    Wrapping wrapping = Wrapping::On;
    Overflow overflow = Overflow::Visible;
    Markup markup = Markup::On;
    // For <sprite=n>.
    std::span<Sprite* const> Pictures;
};

// Where each letter of a text goes. It knows nothing of drawing, and laying out again costs no allocation.
class TextLayout {
public:
    struct Character {
        char32_t Code = 0;
        // One of the two, save for line breaks.
        const Typeface::Glyph* Glyph = nullptr;
        const Sprite* Picture = nullptr;
        std::optional<Color> Tint;
        // Spaces and line breaks are not, but are counted among the characters all the same.
        bool IsVisible = false;
        // Its corners: bottom left, top left, top right, bottom right.
        int FirstVertex = 0;
        int Line = 0;
        float Baseline = 0;
        // From Left to Left + Advance is its part of the line.
        float Left = 0;
        float Advance = 0;
        float Size = 0;

        // As it was written, from which the above follow.
        RichTextReader::FontSize WrittenSize;
        float Kerning = 0;
    };
    struct Line {
        int First = 0;
        int End = 0;
        // Without the spaces at its end.
        float Width = 0;
        float Baseline = 0;
        // The largest of its characters.
        float Size = 0;
    };

    // The text's area is in the same space as the results. One without a width doesn't wrap anything.
    void Arrange(std::string_view text, const Typeface& typeface, const TextFormat& format, const Rect& area);

    const std::vector<Character>& Characters() const { return _characters; }
    const std::vector<Line>& Lines() const { return _lines; }
    // Four for each character. They may be moved, and stay so until the next Arrange.
    std::span<Vec2> Vertices() { return _vertices; }
    std::span<const Vec2> Vertices() const { return _vertices; }
    // At which the text fitted.
    float Size() const { return _size; }

    // Of the text at its full size: the width in lines as it was written, the height as it was wrapped.
    Vec2 PreferredSize() const { return _preferredSize; }
    // From the bottom left of the first letter of that text, tags aside, to the top right of its last.
    std::optional<Rect> Find(std::string_view text) const;

private:
    void Read(std::string_view text, const Typeface& typeface, const TextFormat& format);
    // Whether each line has its width without tearing a word.
    bool Break(float size, float width);
    void EndLine(int end);
    void ChooseSize(const TextFormat& format, float wrapAt, Vec2 room);
    float NaturalWidth() const;
    float Height(std::size_t lines) const;
    void Shorten(const Typeface& typeface, Vec2 room);
    void Place(Alignment alignment, const Rect& area);
    void PlaceCorners(Character& character);

    RichTextReader _reader;
    std::vector<Character> _characters;
    std::vector<Line> _lines;
    std::vector<Vec2> _vertices;
    Typeface::Measures _measures;
    float _lineHeight = 0;
    float _size = 0;
    Vec2 _preferredSize{0};
};

} // namespace engine
