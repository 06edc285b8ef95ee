/*
 * Checks kerning and the fallback between two real fonts, then feeds the loader damaged files. The
 * second test passes if each damaged file is either refused with an exception or read and drawn
 * without a crash; what the glyphs look like doesn't matter.
 */
#include "engine/text/Font.h"

#include "engine/Log.h"
#include "engine/testing/Content.h"
#include "engine/text/GlyphPictures.h"

#include <gtest/gtest.h>
#include <random>

namespace engine {
namespace {

const char* const displayFont =
    "node_modules/@expo-google-fonts/lilita-one/400Regular/LilitaOne_400Regular.ttf";
const char* const textFont = "node_modules/@expo-google-fonts/nunito/800ExtraBold/Nunito_800ExtraBold.ttf";

TEST(Font, KernsAndFallsBack)
{
    const Font display(testing::ReadContent(displayFont));
    const Font text(testing::ReadContent(textFont));
    // `text` is destroyed before `display` and then resets the default, so the next test starts
    // without one.
    Font::SetDefault(&text);
    EXPECT_LT(text.Kerning(text.Find(U'A'), text.Find(U'V')), -0.02f);
    EXPECT_EQ(text.Kerning(text.Find(U'H'), text.Find(U'H')), 0);
    EXPECT_EQ(display.Find(U'a').Source, &display);
    EXPECT_EQ(display.Find(U'ğ').Source, &text);
    // The letters come from different fonts, which have no common kerning.
    EXPECT_EQ(display.Kerning(display.Find(U'a'), display.Find(U'ğ')), 0);
    // Neither font has this letter, so the default font's glyph for unknown letters must be
    // visible.
    EXPECT_GT(text.Find(U'語').Ink.Size().x, 0);
}

TEST(Font, SurvivesDamage)
{
    EXPECT_ANY_THROW(Font({.Key = "broken", .Content = "no font"}));
    EXPECT_ANY_THROW(Font({.Key = "empty"}));

    // Messages about the damaged fonts are swallowed, as a logged error would fail the test.
    const LogOutput::Sink before = LogOutput::SetSink([](const LogEntry&) {});
    // Most of these can still be read, and then have letters of any shape.
    const AssetFile whole = testing::ReadContent(displayFont);
    // Seeded the same in each run, so a failure can be repeated.
    std::minstd_rand random;
    for (int i = 0; i < 300; ++i) {
        AssetFile damaged = whole;
        for (int byte = 0; byte < 30; ++byte)
            damaged.Content[random() % damaged.Content.size()] = static_cast<char>(random());
        try {
            const Font font(std::move(damaged));
            for (char32_t letter = U'A'; letter < U'Z'; ++letter)
                if (const Typeface::Glyph& glyph = font.Find(letter); glyph.Ink != Rect())
                    font.Pictures().Find(glyph, GlyphPart::Outline, 20, 0.1f);
        } catch (const std::exception&) {
        }
    }
    LogOutput::SetSink(before);
}

} // namespace
} // namespace engine
