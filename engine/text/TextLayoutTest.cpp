/*
 * Checks layouts with a made-up typeface whose measures allow working out each position by hand:
 * at size 1, n plain letters are n wide and n lines are 2n high. The fixture's Arrange() lays out
 * a text in a room that starts at the origin, and Read() turns the resulting lines back into a
 * string. Both use the fixture's format and layout, so a changed format applies to all later calls
 * in the same test.
 */
#include "engine/text/TextLayout.h"

#include "engine/graphics/Sprite.h"
#include "engine/text/Utf8.h"

#include <gtest/gtest.h>
#include <map>

namespace engine {
namespace {

// Each letter is one wide and one high, and a line is two high.
class Typewriter : public Typeface {
public:
    const Measures& Lines() const override
    {
        static const Measures measures{.Ascent = 1.5f, .Descent = -0.5f, .CapitalHeight = 1, .LineHeight = 2};
        return measures;
    }
    // The layout keeps pointers to glyphs. A map doesn't move its entries when it grows, so they
    // stay valid.
    const Glyph& Find(char32_t letter) const override
    {
        Glyph& glyph = _glyphs[letter];
        glyph.Index = letter;
        glyph.Advance = 1;
        if (letter != U' ')
            glyph.Ink.Max = Vec2(1);
        return glyph;
    }
    float Kerning(const Glyph& first, const Glyph& second) const override
    {
        // This makes AVAV 4 - 2 * 0.5 = 3 wide.
        return first.Index == U'A' && second.Index == U'V' ? -0.5f : 0;
    }

private:
    mutable std::map<char32_t, Glyph> _glyphs;
};

struct TextLayoutTest : ::testing::Test {
    Typewriter typewriter;
    Sprite coin{
        .Size = {40, 20}
    },
        star{.Size = {20, 20}};
    // The format holds a span of this vector, so the vector has to be declared before it.
    std::vector<Sprite*> pictures{&coin, &star};
    TextFormat format{.Size = 1, .SmallestSize = 1, .Pictures = pictures};
    TextLayout layout;

    void Arrange(std::string_view text, Vec2 room)
    {
        layout.Arrange(text, typewriter, format,
                       {
                           {0, 0},
                           room
        });
    }

    // The lines as they would be read, with a bar between them and stars for pictures.
    std::string Read() const
    {
        std::string text;
        for (const TextLayout::Line& line : layout.Lines()) {
            text += &line == &layout.Lines().front() ? "" : "|";
            for (int i = line.First; i < line.End; ++i)
                if (const char32_t code = layout.Characters()[static_cast<std::size_t>(i)].Code;
                    code != U'\n')
                    AppendLetter(text, code == RichTextReader::PictureCode ? U'*' : code);
        }
        return text;
    }
};

// The font sizes are equal and the rooms high, so only the width matters. Evening out turns
// "well-done -5" in 9 into lines of 5 and 7 instead of 9 and 2. A word longer than its line is
// torn, a width of 0 wraps nothing, and a cut-off UTF-8 sequence reads as one replacement
// character.
TEST_F(TextLayoutTest, Wraps)
{
    const struct {
        std::string_view text;
        float width;
        std::string_view lines;
        Vec2 preferred;
    } cases[] = {
        {"",                 4,  "",                    {0, 0}},
        {"one two",          7,  "one two",             {7, 2}},
        {"one two",          6,  "one |two",            {3, 4}},
        {"one two ",         3,  "one |two ",           {3, 4}},
        {"a  b",             1,  "a  |b",               {1, 4}},
        {"last but not one", 15, "last but |not one",   {8, 4}},
        {"one\ntwo three",   20, "one|two three",       {9, 4}},
        {"one\r\n\ntwo\n",   20, "one||two|",           {3, 8}},
        {"\n",               20, "|",                   {0, 4}},
        {"hi extraordinary", 5,  "hi |extra|ordin|ary", {5, 8}},
        {"wide",             0,  "wide",                {4, 2}},
        {"well-done -5",     9,  "well-|done -5",       {7, 4}},
        {"well-done -5",     6,  "well-|done |-5",      {5, 6}},
        {"AVAV",             3,  "AVAV",                {3, 2}},
        {"één",              3,  "één",                 {3, 2}},
        {"a\xC3",            9,  "a\xEF\xBF\xBD",       {2, 2}},
    };
    for (const auto& [text, width, lines, preferred] : cases) {
        SCOPED_TRACE(text);
        Arrange(text, {width, 100});
        EXPECT_EQ(Read(), lines);
        EXPECT_EQ(layout.PreferredSize(), preferred);
    }
}

// A percentage refers to the text's size even inside another size tag: 3 + 0.5 + 3 = 6.5. The
// square star takes 1.05 + 2 * 0.04 = 1.13, and 2.13 with the 7 behind it. Invalid tags count
// letter by letter, also a picture index of 2 when the list ends at 1, but a closing tag with
// nothing to close vanishes.
TEST_F(TextLayoutTest, ReadsTags)
{
    const struct {
        std::string_view text;
        std::string_view letters;
        float width;
    } cases[] = {
        {"<color=#FF0000>ab</color>c",   "abc",                     3    },
        {"<color=#FF000080>a",           "a",                       1    },
        {"<size=50%>X</size>2",          "X2",                      1.5f },
        {"<size=3>a<size=50%>b</size>c", "abc",                     6.5f },
        {"<sprite=1>7",                  "*7",                      2.13f},
        {"</color>a",                    "a",                       1    },
        {"a < b > c",                    "a < b > c",               9    },
        {"<color=#FF0000",               "<color=#FF0000",          14   },
        {"<color=red>a",                 "<color=red>a",            12   },
        {"<size=-1>a<size=>",            "<size=-1>a<size=>",       17   },
        {"<sprite=2><sprite=x><b>",      "<sprite=2><sprite=x><b>", 23   },
    };
    for (const auto& [text, letters, width] : cases) {
        SCOPED_TRACE(text);
        Arrange(text, {100, 100});
        EXPECT_EQ(Read(), letters);
        EXPECT_FLOAT_EQ(layout.PreferredSize().x, width);
    }

    format.markup = Markup::Off;
    Arrange("<sprite=0>", {100, 100});
    EXPECT_EQ(Read(), "<sprite=0>");
    format.markup = Markup::On;

    // A closing tag brings back the colour around it, or none outside of all tags. The alpha 80 is
    // hexadecimal, so 128 of 255.
    Arrange("1<color=#FF0000>2<color=#00FF0080>3</color>4</color>5", {100, 100});
    const std::optional<Color> tints[] = {
        {},
        Color{1, 0, 0},
        Color{0, 1, 0, 128 / 255.0f},
        Color{1, 0, 0},
        {}
    };
    for (std::size_t i = 0; i < std::size(tints); ++i)
        EXPECT_EQ(layout.Characters()[i].Tint, tints[i]) << i;
}

// Vertex 12 is the bottom left of c, the fourth character, as the line break counts. In the centre
// the baselines are 2 apart and the capitals 1 high, so the first lies at 5 + (2 - 1) / 2 = 5.5.
// The lines start at (10 - 2) / 2 = 4 and (10 - 1) / 2 = 4.5.
TEST_F(TextLayoutTest, Aligns)
{
    const struct {
        Alignment alignment;
        Vec2 first, last;
    } cases[] = {
        {Alignment::TopLeft,     {0, 8.5f}, {0, 6.5f}   },
        {Alignment::Center,      {4, 5.5f}, {4.5f, 3.5f}},
        {Alignment::BottomRight, {8, 2.5f}, {9, 0.5f}   },
    };
    for (const auto& [alignment, first, last] : cases) {
        format.alignment = alignment;
        Arrange("ab\nc", {10, 10});
        EXPECT_EQ(layout.Vertices()[0], first);
        EXPECT_EQ(layout.Vertices()[12], last);
    }
}

TEST_F(TextLayoutTest, FindsTheSizeThatFits)
{
    format = {.Size = 10, .SmallestSize = 2};
    const struct {
        std::string_view text;
        Vec2 room;
        Wrapping wrapping;
        float size;
        std::string_view lines;
    } cases[] = {
        {"abcde",    {50, 20}, Wrapping::On,  10,   "abcde"    },
        {"abcde",    {25, 20}, Wrapping::Off, 5,    "abcde"    },
        {"abcde",    {25, 20}, Wrapping::On,  5,    "abcde"    },
        {"abcde",    {90, 8},  Wrapping::On,  4,    "abcde"    },
        {"abc de f", {30, 40}, Wrapping::On,  7.5f, "abc |de f"},
        {"abc de f", {30, 20}, Wrapping::On,  5,    "abc |de f"},
        {"abcde",    {5, 20},  Wrapping::Off, 2,    "abcde"    },
    };
    for (const auto& [text, room, wrapping, size, lines] : cases) {
        SCOPED_TRACE(text);
        format.wrapping = wrapping;
        Arrange(text, room);
        EXPECT_FLOAT_EQ(layout.Size(), size);
        EXPECT_EQ(Read(), lines);
    }
}

TEST_F(TextLayoutTest, FindsAPieceOfTheText)
{
    Arrange("for <sprite=1> <color=#FBCF3A>1,900", {100, 2});
    const std::optional<Rect> price = layout.Find("1,900");
    ASSERT_TRUE(price);
    // The price is the last five characters, with four vertices each.
    EXPECT_EQ(price->Min, layout.Vertices()[layout.Vertices().size() - 20]);
    EXPECT_FLOAT_EQ(price->Size().x, 5);
    // The first of these runs past the end of the text, and the second differs in its last letter.
    EXPECT_FALSE(layout.Find("1,9000"));
    EXPECT_FALSE(layout.Find("901"));
    EXPECT_FALSE(layout.Find(""));
}

} // namespace
} // namespace engine
