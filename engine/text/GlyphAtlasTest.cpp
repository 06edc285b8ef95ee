#include "engine/text/GlyphAtlas.h"

#include "engine/Frame.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(GlyphAtlas, EmptiesThePageThatWasNotShownForTheLongestTime)
{
    // Each fills a page.
    const std::vector<std::uint8_t> pixels(1000 * 1000);
    const auto add = [&] { return GlyphAtlas::Add(1000, 1000, pixels).page; };

    std::vector<GlyphAtlas::Page*> pages;
    for (int i = 0; i < 8; ++i) {
        Frame::Run(16ms);
        pages.push_back(add());
    }
    EXPECT_EQ(pages[7], pages[3]);
    EXPECT_NE(pages[7], pages[6]);

    // What is seen in this frame stays.
    Frame::Run(16ms);
    pages[4]->Use();
    const unsigned generation = pages[4]->Generation();
    for (int i = 0; i < 5; ++i)
        EXPECT_NE(add(), pages[4]);
    EXPECT_EQ(pages[4]->Generation(), generation);
}

} // namespace
} // namespace engine
