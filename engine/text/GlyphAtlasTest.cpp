/*
 * Fills the atlas with one page-sized picture per frame until a page comes back, which has to be
 * the oldest one, then checks that a page used in the current frame keeps its content.
 */
#include "engine/text/GlyphAtlas.h"

#include "engine/Frame.h"

#include <algorithm>
#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(GlyphAtlas, EmptiesThePageThatWasNotShownForTheLongestTime)
{
    // Each fills a page.
    const std::vector<std::uint8_t> pixels(1000 * 1000);
    const auto add = [&] { return GlyphAtlas::Add(1000, 1000, pixels).page; };
    const auto addInNextFrame = [&] {
        Frame::Run(16ms);
        return add();
    };

    std::vector<GlyphAtlas::Page*> pages;
    GlyphAtlas::Page* page = addInNextFrame();
    for (; std::ranges::find(pages, page) == pages.end(); page = addInNextFrame()) {
        pages.push_back(page);
        ASSERT_LT(pages.size(), 100u);
    }
    EXPECT_EQ(page, pages.front());

    // Pages that are used in this frame stay.
    Frame::Run(16ms);
    pages[1]->Use();
    const unsigned generation = pages[1]->Generation();
    // These are more pictures than there are other pages, so room has to be found without taking
    // this one.
    for (std::size_t i = 0; i < pages.size(); ++i)
        EXPECT_NE(add(), pages[1]);
    EXPECT_EQ(pages[1]->Generation(), generation);
}

} // namespace
} // namespace engine
