#pragma once

#include "engine/text/RichText.h"
#include "engine/text/Typeface.h"
#include "engine/ui/Alignment.h"

#include <span>

namespace engine {

enum class Wrapping { Off, On };

struct TextFormat {
    float Size = 36;
    // A text that doesn't fit gets the largest font size between this one and Size at which it does.
    float SmallestSize = 36;
    // 1 is the font's own distance of lines.
    float LineSpacing = 1;
    Alignment alignment = Alignment::Center;
    Wrapping wrapping = Wrapping::On;
    Markup markup = Markup::On;
    // For <sprite=n>.
    std::span<Sprite* const> Pictures;
};

// The positions of a text's letters. It is independent of drawing, and repeated layouts don't allocate.
class TextLayout {
public:
    struct Character {
        char32_t Code = 0;
        // Either the glyph or the picture is set. Line breaks have neither.
        const Typeface::Glyph* Glyph = nullptr;
        const Sprite* Picture = nullptr;
        std::optional<Color> Tint;
        // False for spaces and line breaks, which count as characters, too.
        bool IsVisible = false;
        // Its corners: bottom left, top left, top right, bottom right.
        int FirstVertex = 0;
        int Line = 0;
        float Baseline = 0;
        // The glyph takes the line from Left to Left + Advance.
        float Left = 0;
        float Advance = 0;
        float Size = 0;

        // The values above are computed from these.
        RichTextReader::FontSize WrittenSize;
        float Kerning = 0;
    };
    struct Line {
        int First = 0;
        int End = 0;
        // Without trailing spaces.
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
    // The font size that was used, after shrinking.
    float Size() const { return _size; }

    // The size of the text as it was wrapped, before any shrinking.
    Vec2 PreferredSize() const { return _preferredSize; }
    // From the bottom left of the text's first letter to the top right of its last. Tags are ignored.
    std::optional<Rect> Find(std::string_view text) const;

private:
    void Read(std::string_view text, const Typeface& typeface, const TextFormat& format);
    // Whether each line has its width without tearing a word.
    bool Break(float size, float width);
    // Makes the lines about equally long, so that the last one isn't a single word.
    void BreakEvenly(float size, float width);
    void EndLine(int end);
    void ChooseSize(const TextFormat& format, float wrapAt, Vec2 room);
    float WidestLine() const;
    float Height(std::size_t lines) const;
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
