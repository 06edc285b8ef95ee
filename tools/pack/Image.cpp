/*
 * Brings pictures from PNG or QOI into one buffer of four bytes a pixel, and halves, cuts and
 * pastes them there. Alpha is multiplied in by FromPng alone; the QOI functions pass the bytes on
 * as they are, so a picture that goes through QOI isn't multiplied twice. At checks no range, so
 * the callers of Cut and Draw have to stay within the picture.
 */
#include "tools/pack/Image.h"

#include <algorithm>
#include <cstring>
#include <stdexcept>

#define QOI_NO_STDIO
#include <qoi.h>

#define STB_IMAGE_STATIC
#define STB_IMAGE_IMPLEMENTATION
#define STBI_ONLY_PNG
#pragma clang diagnostic ignored "-Wunused-function"
#include <stb/stb_image.h>

namespace tools {

Image Image::FromPng(const Path& path)
{
    Image image;
    const std::unique_ptr<stbi_uc, decltype(&stbi_image_free)> pixels(
        stbi_load(path.c_str(), &image.Width, &image.Height, nullptr, 4), &stbi_image_free);
    if (pixels == nullptr)
        throw std::runtime_error(path.string() + ": " + stbi_failure_reason());
    // So far the image held just the size that stb_image filled in; now it gets a buffer to match.
    image = Image(image.Width, image.Height);
    for (std::size_t i = 0; i < image.Pixels.size(); i += 4) {
        const int alpha = pixels.get()[i + 3];
        // Adding 127 rounds to the nearest value: 200 with alpha 128 gives 25727 / 255 = 100.
        // Alpha 255 leaves a colour as it is, and alpha 0 makes it 0.
        for (std::size_t c = 0; c < 3; ++c)
            image.Pixels[i + c] = static_cast<std::uint8_t>((pixels.get()[i + c] * alpha + 127) / 255);
        image.Pixels[i + 3] = static_cast<std::uint8_t>(alpha);
    }
    return image;
}

Image Image::FromQoi(std::string_view content)
{
    qoi_desc facts{};
    // The 4 asks for four channels whatever the data holds, so the result has exactly the size of
    // Pixels that is copied below.
    void* pixels = qoi_decode(content.data(), static_cast<int>(content.size()), &facts, 4);
    if (pixels == nullptr)
        throw std::runtime_error("a drawn picture is damaged");
    Image image(static_cast<int>(facts.width), static_cast<int>(facts.height));
    std::memcpy(image.Pixels.data(), pixels, image.Pixels.size());
    std::free(pixels);
    return image;
}

std::string Image::ToQoi() const
{
    const qoi_desc facts{.width = static_cast<unsigned>(Width),
                         .height = static_cast<unsigned>(Height),
                         .channels = 4,
                         .colorspace = QOI_SRGB};
    int size = 0;
    void* data = qoi_encode(Pixels.data(), &facts, &size);
    const std::string content(static_cast<const char*>(data), static_cast<std::size_t>(size));
    std::free(data);
    return content;
}

Image Image::Halved() const
{
    // Odd sizes round up, so that the last column and row aren't lost: 5 becomes 3.
    Image half((Width + 1) / 2, (Height + 1) / 2);
    for (int y = 0; y < half.Height; ++y)
        for (int x = 0; x < half.Width; ++x) {
            // At an odd border the last pixel stands in for its missing neighbour: with width 5, x
            // = 2 takes column 4 twice instead of 4 and 5.
            const int right = std::min(2 * x + 1, Width - 1), low = std::min(2 * y + 1, Height - 1);
            // Adding 2 before the division rounds to the nearest: 0, 0, 255 and 255 give 512 / 4 =
            // 128.
            for (int c = 0; c < 4; ++c)
                half.At(x, y)[c] = static_cast<std::uint8_t>(
                    (At(2 * x, 2 * y)[c] + At(right, 2 * y)[c] + At(2 * x, low)[c] + At(right, low)[c] + 2) /
                    4);
        }
    return half;
}

Image Image::Cut(int left, int top, int width, int height) const
{
    Image piece(width, height);
    for (int y = 0; y < height; ++y)
        std::copy_n(At(left, top + y), width * 4, piece.At(0, y));
    return piece;
}

void Image::Draw(const Image& picture, int left, int top, int margin)
{
    // With margin 2 and width 8, x runs from -2 to 9; -2 and -1 show column 0, and 8 and 9 show
    // column 7. This picture needs room for the margin on all sides.
    for (int y = -margin; y < picture.Height + margin; ++y)
        for (int x = -margin; x < picture.Width + margin; ++x)
            std::memcpy(At(left + x, top + y),
                        picture.At(std::clamp(x, 0, picture.Width - 1), std::clamp(y, 0, picture.Height - 1)),
                        4);
}

} // namespace tools
