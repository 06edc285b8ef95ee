/*
 * Computes where each letter and picture of a text stands. Arrange() reads the text into
 * characters, breaks them into lines of similar length, shrinks them if the format allows it, and
 * finally places them in the area. Break() may run many times on the way and replaces the lines
 * each time, with positions that count from the start of the line; only Place() moves them into
 * the area. Glyph measures are parts of the font size, to be multiplied by each character's own
 * size.
 */
#include "engine/text/TextLayout.h"

#include "engine/graphics/Sprite.h"
#include "engine/text/Utf8.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace engine {

namespace {

using Character = TextLayout::Character;

constexpr float Unlimited = std::numeric_limits<float>::infinity();
// Pictures in a line, as parts of the text's size: they are a little higher than the capitals beside them.
constexpr float PictureHeight = 1.05f;
constexpr float PictureMargin = 0.04f;
constexpr int SizeSteps = 32;
constexpr int EvenSteps = 6;

// A text exactly as wide as its area fits, however the two were calculated.
float WithSlack(float length, float size)
{
    return length + size * 0.001f;
}

bool IsSpace(const Character& character)
{
    return character.Code == U' ' || character.Code == U'\n';
}

// As a part of the text's size: a picture of 40 x 20 is 1.05 * 40 / 20 = 2.1 wide. The check
// avoids a division by zero.
float WidthOf(const Sprite& picture)
{
    return picture.Size.y > 0 ? PictureHeight * picture.Size.x / picture.Size.y : 0;
}

float AdvanceOf(const Character& character)
{
    if (character.Picture != nullptr)
        return WidthOf(*character.Picture) + 2 * PictureMargin;
    return character.Glyph != nullptr ? character.Glyph->Advance : 0;
}

// Absolute sizes don't shrink with the text: 50% becomes 5 at size 10 and 2.5 at size 5, but a
// written 3 stays 3.
float SizeOf(const Character& character, float size)
{
    return character.WrittenSize.Value * (character.WrittenSize.IsRelative ? size : 1);
}

} // namespace

void TextLayout::Arrange(std::string_view text, const Typeface& typeface, const TextFormat& format,
                         const Rect& area)
{
    _measures = typeface.Lines();
    _lineHeight = _measures.LineHeight * format.LineSpacing;
    _preferredSize = Vec2(0);
    _size = format.Size;
    _lines.clear();
    Read(text, typeface, format);
    // Breaking needs at least one character: EndLine() looks at the one before an empty line.
    if (!_characters.empty()) {
        const float width = area.Size().x;
        const Vec2 room(format.wrapping == Wrapping::On && width > 0 ? width : Unlimited, area.Size().y);
        BreakEvenly(format.Size, room.x);
        _preferredSize = {WidestLine(), Height(_lines.size())};
        if (format.SmallestSize < format.Size) {
            ChooseSize(format, room.x, area.Size());
            BreakEvenly(_size, room.x);
        }
    }
    Place(format.alignment, area);
}

void TextLayout::Read(std::string_view text, const Typeface& typeface, const TextFormat& format)
{
    _characters.clear();
    _reader.Begin(text, format.markup, format.Pictures.size());
    const Typeface::Glyph* last = nullptr;
    for (RichTextReader::Letter letter; _reader.Next(letter);) {
        if (letter.Code < U' ' && letter.Code != U'\n')
            continue;
        Character& character = _characters.emplace_back();
        character.Code = letter.Code;
        character.Tint = letter.Tint;
        character.WrittenSize = letter.Size;
        if (letter.Picture)
            character.Picture = format.Pictures[*letter.Picture];
        else if (letter.Code != U'\n')
            character.Glyph = &typeface.Find(letter.Code);
        // Kept with the second letter of the pair. Pictures and line breaks set `last` to null, so
        // nothing is kerned across them.
        if (last != nullptr && character.Glyph != nullptr)
            character.Kerning = typeface.Kerning(*last, *character.Glyph);
        last = character.Glyph;
    }
}

// Fills a line until a letter passes the width, then returns to the last gap, starts the next line
// there and measures the letters behind it again. Without a gap the word is torn before that
// letter, and a first letter that is too wide by itself stays. Both make the result false.
bool TextLayout::Break(float size, float width)
{
    _lines.clear();
    const float limit = WithSlack(width, size);
    const int count = static_cast<int>(_characters.size());
    bool isWhole = true;
    // The last possible line break, if it lies behind `first`.
    int lastGap = 0;
    int first = 0;
    float x = 0;
    for (int i = 0; i < count; ++i) {
        Character& character = _characters[static_cast<std::size_t>(i)];
        character.Size = SizeOf(character, size);
        character.Left = i == first ? 0 : x + character.Kerning * character.Size;
        character.Advance = AdvanceOf(character) * character.Size;
        x = character.Left + character.Advance;

        // Spaces may hang over the edge, as they don't count at the end of a line.
        if (x > limit && !IsSpace(character)) {
            isWhole = isWhole && lastGap > first;
            if (i > first) {
                first = lastGap > first ? lastGap : i;
                EndLine(first);
                i = first - 1;
                continue;
            }
        }
        // A line may end behind the hyphen of well-done, but not behind the minus of -5, which
        // follows a space.
        const bool isHyphen = character.Code == U'-' && i > first && !IsSpace((&character)[-1]);
        if (IsSpace(character) || isHyphen)
            lastGap = i + 1;
        if (character.Code == U'\n')
            EndLine(first = i + 1);
    }
    EndLine(count);
    return isWhole;
}

// Halves a range of widths to come near the narrowest one that needs no more lines. With letters
// of width 1, "last but not one" in 15 first breaks into 12 and 3. The tries 9, 7.5, 8.25, 7.875,
// 8.0625 and 7.96875 then settle on 8.0625, with lines of 8 and 7. Lines with torn words stay as
// they are.
void TextLayout::BreakEvenly(float size, float width)
{
    if (!Break(size, width) || _lines.size() == 1 || width == Unlimited)
        return;
    const std::size_t count = _lines.size();
    float wideEnough = WidestLine(), tooNarrow = wideEnough / 2;
    for (int step = 0; step < EvenSteps; ++step) {
        const float middle = (tooNarrow + wideEnough) / 2;
        if (Break(size, middle) && _lines.size() == count)
            wideEnough = middle;
        else
            tooNarrow = middle;
    }
    // The last try may have been too narrow and left its lines behind.
    Break(size, wideEnough);
}

void TextLayout::EndLine(int end)
{
    Line line{.First = _lines.empty() ? 0 : _lines.back().End, .End = end};
    for (int i = line.First; i < end; ++i) {
        Character& character = _characters[static_cast<std::size_t>(i)];
        character.Line = static_cast<int>(_lines.size());
        line.Size = std::max(line.Size, character.Size);
        if (!IsSpace(character))
            line.Width = character.Left + character.Advance;
    }
    // An empty last line is as high as the break before it.
    if (line.First == end)
        line.Size = _characters[static_cast<std::size_t>(end - 1)].Size;
    _lines.push_back(line);
}

float TextLayout::WidestLine() const
{
    return std::ranges::max(_lines, {}, &Line::Width).Width;
}

float TextLayout::Height(std::size_t lines) const
{
    // A negative descent adds to the height: with an ascent of 1.5, a descent of -0.5 and a line
    // height of 2, two lines of size 1 take 1.5 + 0.5 + 2 = 4.
    float height = _measures.Ascent * _lines.front().Size - _measures.Descent * _lines[lines - 1].Size;
    for (std::size_t i = 1; i < lines; ++i)
        height += _lineHeight * _lines[i].Size;
    return height;
}

// Searches in equal steps between the two sizes, on the premise that below a size that fits the
// others fit, too. From 10 to 2 a step is 0.25: five letters of width 1 in a room 25 wide try 10,
// 6, 4, 5, 5.5 and 5.25, and get 5. A size that tears a word doesn't count as fitting.
void TextLayout::ChooseSize(const TextFormat& format, float wrapAt, Vec2 room)
{
    const auto sizeAt = [&](int step) {
        return std::lerp(format.Size, format.SmallestSize, static_cast<float>(step) / SizeSteps);
    };
    const auto fits = [&](int step) {
        _size = sizeAt(step);
        return Break(_size, wrapAt) && Height(_lines.size()) <= WithSlack(room.y, _size) &&
               WidestLine() <= WithSlack(room.x, _size);
    };
    if (fits(0))
        return;
    int tooLarge = 0, smallEnough = SizeSteps;
    while (smallEnough - tooLarge > 1) {
        const int middle = (tooLarge + smallEnough) / 2;
        (fits(middle) ? smallEnough : tooLarge) = middle;
    }
    // Each try overwrites the size and the lines, so the chosen one has to run last. The smallest
    // size is taken even if it doesn't fit.
    fits(smallEnough);
}

void TextLayout::Place(Alignment alignment, const Rect& area)
{
    _vertices.resize(_characters.size() * 4);
    if (_lines.empty())
        return;

    // Relies on the order of Alignment: three rows from the top, each from left to right.
    const int column = static_cast<int>(alignment) % 3, row = static_cast<int>(alignment) / 3;
    const float firstSize = _lines.front().Size, lastSize = _lines.back().Size;
    const float toLast = Height(_lines.size()) - _measures.Ascent * firstSize + _measures.Descent * lastSize;
    // In the middle the capitals count: letters that hang below the line would push the text up.
    float baseline = row == 0   ? area.Max.y - _measures.Ascent * firstSize
                     : row == 1 ? area.Center().y + (toLast - _measures.CapitalHeight * firstSize) * 0.5f
                                : area.Min.y - _measures.Descent * lastSize + toLast;
    for (std::size_t i = 0; i < _lines.size(); ++i) {
        Line& line = _lines[i];
        baseline -= i == 0 ? 0 : _lineHeight * line.Size;
        line.Baseline = baseline;
        const float left = area.Min.x + (area.Size().x - line.Width) * 0.5f * static_cast<float>(column);
        for (int at = line.First; at < line.End; ++at) {
            Character& character = _characters[static_cast<std::size_t>(at)];
            character.FirstVertex = at * 4;
            character.Baseline = baseline;
            // Adds to what Break() has left, so placing twice without breaking again would shift
            // the text twice.
            character.Left += left;
            PlaceCorners(character);
        }
    }
}

void TextLayout::PlaceCorners(Character& character)
{
    // Back to a part of the size, like the boxes below. A character without ink keeps this box,
    // which has a width but no height, and so is invisible.
    const float width = character.Size > 0 ? character.Advance / character.Size : 0;
    Rect box{
        {0,     0},
        {width, 0}
    };
    if (character.Picture != nullptr) {
        const float middle = _measures.CapitalHeight * 0.5f;
        box = {
            {PictureMargin,                               middle - PictureHeight * 0.5f},
            {PictureMargin + WidthOf(*character.Picture), middle + PictureHeight * 0.5f}
        };
    } else if (character.Glyph != nullptr && character.Glyph->Ink != Rect()) {
        box = character.Glyph->Ink;
    }
    character.IsVisible = box.Size().y > 0 && character.Size > 0;

    const Vec2 origin(character.Left, character.Baseline);
    const Vec2 min = origin + box.Min * character.Size, max = origin + box.Max * character.Size;
    Vec2* corners = &_vertices[static_cast<std::size_t>(character.FirstVertex)];
    corners[0] = min;
    corners[1] = {min.x, max.y};
    corners[2] = max;
    corners[3] = {max.x, min.y};
}

std::optional<Rect> TextLayout::Find(std::string_view text) const
{
    for (std::size_t first = 0; first < _characters.size() && !text.empty(); ++first) {
        std::size_t end = first;
        bool isSame = true;
        for (std::string_view rest = text; isSame && !rest.empty(); ++end)
            isSame = end < _characters.size() && TakeLetter(rest) == _characters[end].Code;
        // `end` is now one behind the last letter, whose top right corner is vertex 4 * end - 2:
        // for five letters from the start, 18.
        if (isSame)
            return Rect{_vertices[first * 4], _vertices[end * 4 - 2]};
    }
    return {};
}

} // namespace engine
