/*
 * Times the layout and drawing of labels, and a font's work for letters it hasn't been asked for
 * at that size. The label benchmarks share a page that makes its own font the default and collects
 * what the label draws. Whatever is set up before the timed loop doesn't count, so the place of
 * SetText() decides whether a new layout is part of the result.
 */
#include "engine/scene/Object.h"
#include "engine/testing/Content.h"
#include "engine/text/Font.h"
#include "engine/text/Label.h"

#include <benchmark/benchmark.h>

namespace engine {
namespace {

const char* const displayFont =
    "node_modules/@expo-google-fonts/lilita-one/400Regular/LilitaOne_400Regular.ttf";

struct Page {
    Font font{testing::ReadContent(displayFont)};
    Container container;
    // Members are initialised in order, and the comma sets the default font before the label is
    // made.
    Label& label = (Font::SetDefault(&font), Object::Make<Label>(container, "label"));
    DrawList list;

    void Draw()
    {
        list.Clear();
        label.Draw(list, {.Order = {.View = DrawOrder::ScreenView}});
    }
};

void LayOutWrappedText(benchmark::State& state)
{
    Page page;
    page.label.Rectangle().SetSize({600, 300});
    page.label.SetText(
        "Match three tomatoes to cook the <color=#FF0000>soup</color>. Four in a line make a rocket.");
    // Layout() would return the kept layout, as neither the text nor the area changes here.
    for (auto _ : state)
        benchmark::DoNotOptimize(page.label.LayOutAnew());
}
BENCHMARK(LayOutWrappedText);

// A label that doesn't change.
void DrawOutlinedLabel(benchmark::State& state)
{
    Page page;
    page.label.SetLook({
        .OutlineWidth = 0.1f, .ShadowOffset = {0, -0.1f}
    });
    page.label.SetText("Level 12");
    for (auto _ : state)
        page.Draw();
}
BENCHMARK(DrawOutlinedLabel);

// A label whose number changes in every frame.
void DrawCountingLabel(benchmark::State& state)
{
    Page page;
    page.label.SetLook({
        .OutlineWidth = 0.1f, .ShadowOffset = {0, -0.1f}
    });
    int number = 0;
    for (auto _ : state) {
        // Each number differs from the one before, so SetText() can't return early.
        page.label.SetText(GroupDigits(number = (number + 1) % 10000));
        page.Draw();
    }
}
BENCHMARK(DrawCountingLabel);

// The cost of the first use of a letter at its size.
void DrawNewGlyph(benchmark::State& state)
{
    const Font font(testing::ReadContent(displayFont));
    int count = 0;
    for (auto _ : state) {
        const Typeface::Glyph& glyph = font.Find(U'a' + static_cast<char32_t>(count % 26));
        // The size grows after every 26 letters: rounds 0 to 25 use 32, and round 26 starts with
        // 32.5.
        const float size = 32 + 0.5f * static_cast<float>(count++ / 26);
        font.Pictures().Find(glyph, static_cast<GlyphPart>(state.range(0)), size, 0.1f);
    }
}
// The fixed count bounds the sizes: round 1499 reaches 32 + 57 * 0.5 = 60.5.
BENCHMARK(DrawNewGlyph)
    ->ArgName("part")
    ->Arg(static_cast<int>(GlyphPart::Face))
    ->Arg(static_cast<int>(GlyphPart::Outline))
    ->Iterations(1500);

} // namespace
} // namespace engine
