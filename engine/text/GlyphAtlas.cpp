#include "engine/text/GlyphAtlas.h"

#include "engine/Time.h"

#include <algorithm>

namespace engine {

namespace {

// 16 MB. Beyond that the page that wasn't shown for the longest time is emptied.
constexpr std::size_t PageLimit = 4;

struct State {
    std::vector<std::unique_ptr<GlyphAtlas::Page>> Pages;
    unsigned Generation = 0;
    std::vector<std::uint32_t> Pixels;
};

// Never destroyed: labels of static containers may outlive it.
State& Shared()
{
    static auto& state = *new State;
    return state;
}

} // namespace

GlyphAtlas::Page::Page()
    : _texture(PageSize, PageSize, std::vector<std::uint8_t>(std::size_t(4) * PageSize * PageSize))
{
}

void GlyphAtlas::Page::Use()
{
    _lastUse = Time::FrameCount();
}

void GlyphAtlas::Page::Clear()
{
    _shelves.clear();
    ++_generation;
}

// The shelf whose height fits the glyph best, or a new one if much of that would be wasted.
GlyphAtlas::Page::Shelf* GlyphAtlas::Page::FindShelf(int width, int height)
{
    Shelf* best = nullptr;
    for (Shelf& shelf : _shelves)
        if (shelf.Height >= height && shelf.Right + width <= PageSize &&
            (best == nullptr || shelf.Height < best->Height))
            best = &shelf;
    if (best != nullptr && best->Height <= height + height / 4 + 2)
        return best;
    const int bottom = _shelves.empty() ? 0 : _shelves.back().Bottom + _shelves.back().Height;
    // A little higher, so that its neighbours in the alphabet fit too.
    const int roomy = std::min(height + height / 8, PageSize - bottom);
    return roomy < height ? best : &_shelves.emplace_back(Shelf{.Bottom = bottom, .Height = roomy});
}

GlyphAtlas::Place GlyphAtlas::Add(int width, int height, std::span<const std::uint8_t> coverage)
{
    auto& pages = Shared().Pages;
    Page* page = nullptr;
    Page::Shelf* shelf = nullptr;
    const auto look = [&](Page& at) {
        page = &at;
        shelf = at.FindShelf(width, height);
        return shelf != nullptr;
    };
    if (std::ranges::none_of(pages, [&](const auto& at) { return look(*at); })) {
        const auto idle = std::ranges::min_element(pages, {}, [](const auto& at) { return at->_lastUse; });
        if (pages.size() >= PageLimit && (*idle)->_lastUse != Time::FrameCount()) {
            (*idle)->Clear();
            ++Shared().Generation;
            look(**idle);
        } else {
            look(*pages.emplace_back(new Page));
        }
    }

    // White, with the same in all four channels.
    auto& pixels = Shared().Pixels;
    pixels.resize(coverage.size());
    std::ranges::transform(coverage, pixels.begin(), [](std::uint8_t pixel) { return pixel * 0x01010101u; });
    const Place place{.page = page, .X = shelf->Right, .Y = shelf->Bottom};
    page->_texture.Write(place.X, place.Y, width, height,
                         {reinterpret_cast<const std::uint8_t*>(pixels.data()), pixels.size() * 4});
    page->Use();
    shelf->Right += width;
    return place;
}

unsigned GlyphAtlas::Generation()
{
    return Shared().Generation;
}

} // namespace engine
