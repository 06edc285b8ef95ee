/*
 * Arranges pictures in atlases, counting in cells of `grain` pixels inside and in pixels towards
 * its callers. PackAtlases measures each picture with its margins and then fills one atlas after
 * another from the front of the list `left`. For each, CountWhole chooses how many pictures to try
 * and Arrange finds their places; a picture that gets no place returns to the list for the next
 * atlas.
 */
#include "tools/pack/Atlas.h"

#include <algorithm>
#include <stdexcept>

#define STB_RECT_PACK_IMPLEMENTATION
#define STBRP_STATIC
#pragma clang diagnostic ignored "-Wunused-function"
#include <stb/stb_rect_pack.h>

namespace tools {

namespace {

// Pictures begin at multiples of it, so that their smaller versions keep whole pixels.
constexpr int grain = 4;

int RoundUp(int size)
{
    return (size + grain - 1) / grain * grain;
}

// False where not all fit.
bool Arrange(std::vector<stbrp_rect>& places, int width, int height)
{
    stbrp_context context;
    std::vector<stbrp_node> nodes(static_cast<std::size_t>(width));
    // 2048 pixels are 512 cells. With no fewer nodes than cells across, the packer can use each
    // column.
    stbrp_init_target(&context, width / grain, height / grain, nodes.data(), static_cast<int>(nodes.size()));
    return stbrp_pack_rects(&context, places.data(), static_cast<int>(places.size())) == 1;
}

// How many things, from the first one on, fit into the largest atlas: at least one, whatever its size. The
// places are in the order of the pictures.
std::size_t CountWhole(const std::vector<stbrp_rect>& places, const std::vector<std::string>& things)
{
    // A thing ends where the name changes or the list does. Without names, each picture is a thing
    // of its own.
    const auto isNewThing = [&](std::size_t i) {
        return i == places.size() ||
               (!things.empty() && things[static_cast<std::size_t>(places[i].id)] !=
                                       things[static_cast<std::size_t>(places[i - 1].id)]);
    };
    std::size_t whole = 0;
    for (std::size_t i = 1; i <= places.size(); ++i) {
        if (!isNewThing(i))
            continue;
        std::vector<stbrp_rect> tried(places.begin(), places.begin() + static_cast<std::ptrdiff_t>(i));
        // If even the first thing is too large, all of it is returned, and PackAtlases spreads it
        // over several atlases.
        if (!Arrange(tried, Atlas::LargestSize, Atlas::LargestSize))
            return whole == 0 ? i : whole;
        whole = i;
    }
    return whole;
}

} // namespace

std::vector<Atlas> PackAtlases(const std::vector<Image>& pictures, const std::vector<std::string>& things)
{
    std::vector<stbrp_rect> left;
    for (std::size_t i = 0; i < pictures.size(); ++i) {
        const int width = RoundUp(pictures[i].Width + 2 * Atlas::Margin);
        const int height = RoundUp(pictures[i].Height + 2 * Atlas::Margin);
        // Such a picture would return to `left` again and again, and the loop below would never
        // end.
        if (std::max(width, height) > Atlas::LargestSize)
            throw std::runtime_error("a picture of " + std::to_string(pictures[i].Width) + " x " +
                                     std::to_string(pictures[i].Height) + " pixels fits in no atlas");
        left.push_back({.id = static_cast<int>(i), .w = width / grain, .h = height / grain});
    }

    std::vector<Atlas> atlases;
    while (!left.empty()) {
        const auto count = static_cast<std::ptrdiff_t>(CountWhole(left, things));
        std::vector<stbrp_rect> places(left.begin(), left.begin() + count);
        left.erase(left.begin(), left.begin() + count);
        int width = 128, height = 128;
        // Doubles the shorter side: 128 x 128, 256 x 128, 256 x 256 and so on up to 2048 x 2048.
        // The places hold the result of the last try.
        while (!Arrange(places, width, height) && height < Atlas::LargestSize)
            (width > height ? height : width) *= 2;
        for (auto place = places.begin(); place != places.end();)
            if (place->was_packed) {
                ++place;
            } else {
                left.insert(left.begin(), *place);
                place = places.erase(place);
            }

        // The rows below the lowest picture are cut off; the width stays as it was tried.
        int usedHeight = 0;
        for (const stbrp_rect& place : places)
            usedHeight = std::max(usedHeight, (place.y + place.h) * grain);
        Atlas& atlas = atlases.emplace_back(Atlas{.image = Image(width, usedHeight), .Places = {}});
        for (const stbrp_rect& place : places) {
            const auto picture = static_cast<std::size_t>(place.id);
            // A picture 30 pixels wide takes 30 + 8 = 38, rounded up to 40, so 10 cells. A
            // neighbour placed at cell 10 is drawn at x = 10 * 4 + 4 = 44.
            const int x = place.x * grain + Atlas::Margin, y = place.y * grain + Atlas::Margin;
            atlas.image.Draw(pictures[picture], x, y, Atlas::Margin);
            atlas.Places.push_back({.Picture = picture, .X = x, .Y = y});
        }
    }
    return atlases;
}

} // namespace tools
