#include "engine/text/GlyphPictures.h"

#include <algorithm>
#include <cmath>
#include <ft2build.h>

#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

namespace engine {

namespace {

// Larger letters are magnified, which the eye doesn't mind.
constexpr float LargestSize = 200;

// Seven bits are exact enough to show a letter pixel by pixel, and keep the number of sizes small.
float RoundSize(float size)
{
    const float clamped = std::clamp(size, 1.0f, LargestSize);
    const float step = std::exp2(std::floor(std::log2(clamped)) - 6);
    return std::round(clamped / step) * step;
}

FT_Fixed ToFixed(float pixels)
{
    return std::lround(pixels * 64);
}

// Outline widths are rounded to 1 / OutlineSteps of the letter's size. Each outline is computed once at
// StrokeSize and then scaled.
constexpr float OutlineSteps = 512;
constexpr float StrokeSize = 256;

using Glyph = std::unique_ptr<FT_GlyphRec, void (*)(FT_Glyph)>;

// Null if it is damaged.
Glyph Load(FT_Face face, unsigned index, float size)
{
    FT_Glyph glyph = nullptr;
    if (size >= 1 && FT_Set_Char_Size(face, 0, ToFixed(size), 72, 72) == 0 &&
        FT_Load_Glyph(face, index, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) == 0)
        FT_Get_Glyph(face->glyph, &glyph);
    return {glyph, &FT_Done_Glyph};
}

// Pixels around the letter's origin, y upwards.
struct Area {
    int Left, Bottom, Right, Top;

    int Width() const { return Right - Left; }
    int Height() const { return Top - Bottom; }
};

FT_BBox BoxOf(const Glyph& glyph)
{
    FT_BBox box{};
    if (glyph != nullptr)
        FT_Glyph_Get_CBox(glyph.get(), FT_GLYPH_BBOX_PIXELS, &box);
    return box;
}

// The area of both, with a margin against neighbours in the atlas.
Area AreaOf(const Glyph& letter, const Glyph& outline)
{
    const FT_BBox a = BoxOf(letter), b = BoxOf(outline);
    return {static_cast<int>(std::min(a.xMin, b.xMin)) - 1, static_cast<int>(std::min(a.yMin, b.yMin)) - 1,
            static_cast<int>(std::max(a.xMax, b.xMax)) + 1, static_cast<int>(std::max(a.yMax, b.yMax)) + 1};
}

Glyph Copy(const Glyph& glyph)
{
    FT_Glyph copy = nullptr;
    if (glyph != nullptr)
        FT_Glyph_Copy(glyph.get(), &copy);
    return {copy, &FT_Done_Glyph};
}

// Rows from top to bottom.
std::vector<std::uint8_t> Draw(const Glyph& glyph, const Area& area)
{
    std::vector<std::uint8_t> pixels(static_cast<std::size_t>(area.Width() * area.Height()));
    FT_Glyph drawn = glyph.get();
    if (drawn == nullptr || FT_Glyph_To_Bitmap(&drawn, FT_RENDER_MODE_NORMAL, nullptr, 0) != 0)
        return pixels;
    const Glyph owner(drawn, &FT_Done_Glyph);
    const auto& [root, left, top, bitmap] = *reinterpret_cast<FT_BitmapGlyph>(drawn);
    for (int row = 0; row < static_cast<int>(bitmap.rows); ++row)
        std::copy_n(bitmap.buffer + row * bitmap.pitch, bitmap.width,
                    pixels.begin() + (area.Top - top + row) * area.Width() + left - area.Left);
    return pixels;
}

// Makes the line along the letter's edge the whole grown letter. The line has holes where it meets itself, as
// in the eye of an "e", so what lies near the letter is filled.
void Fill(std::vector<std::uint8_t>& edge, const std::vector<std::uint8_t>& letter, int width, float outline)
{
    const int reach = static_cast<int>(outline);
    // How far the nearest pixel of the letter is in the same row.
    std::vector<int> away(letter.size(), reach + 1);
    for (std::size_t i = 0; i < letter.size(); ++i)
        away[i] = letter[i] == 255 ? 0 : std::min(i > 0 ? away[i - 1] + 1 : reach + 1, reach + 1);
    for (std::size_t i = letter.size() - 1; i-- > 0;)
        away[i] = std::min(away[i], away[i + 1] + 1);

    const int size = static_cast<int>(letter.size());
    for (int i = 0; i < size; ++i) {
        std::uint8_t& pixel = edge[static_cast<std::size_t>(i)];
        pixel = std::max(pixel, letter[static_cast<std::size_t>(i)]);
        for (int row = -reach; row <= reach && pixel < 255; ++row)
            if (const int at = i + row * width; at >= 0 && at < size) {
                const int column = away[static_cast<std::size_t>(at)];
                if (row * row + column * column < reach * reach)
                    pixel = 255;
            }
    }
}

// Leaves of the grown letter what shows around the letter itself, so that a text that fades does not show its
// outline through its letters. Together they cover as much as the whole: an outline lies below half covered
// pixels, and one pixel further in for the sake of smooth scaling.
void CutOut(std::vector<std::uint8_t>& grown, const std::vector<std::uint8_t>& letter, int width)
{
    for (std::size_t i = 0; i < grown.size(); ++i) {
        const int inside = letter[i];
        if (inside < 255)
            grown[i] = static_cast<std::uint8_t>((grown[i] - inside) * 255 / (255 - inside));
        else if (std::min({letter[i - 1], letter[i + 1], letter[i - width], letter[i + width]}) == 255)
            grown[i] = 0;
    }
}

} // namespace

GlyphPictures::GlyphPictures(FT_FaceRec_* face) : _face(face) {}

GlyphPictures::~GlyphPictures() = default;

const GlyphPictures::Picture& GlyphPictures::Find(const Typeface::Glyph& glyph, GlyphPart part, float size,
                                                  float outline)
{
    const float drawnSize = RoundSize(size);
    const auto steps = static_cast<unsigned>(std::clamp(outline, 0.0f, 1.0f) * OutlineSteps + 0.5f);
    if (steps == 0)
        part = GlyphPart::Face;
    const std::uint64_t key = static_cast<std::uint64_t>(part) << 48 | std::uint64_t(steps) << 32 |
                              static_cast<std::uint64_t>(ToFixed(drawnSize)) << 16 | glyph.Index;
    Picture& picture = _pictures[key];
    if (picture.page == nullptr || picture.Generation != picture.page->Generation())
        picture = Draw(glyph, part, drawnSize, steps);
    return picture;
}

// A line along the letter's edge, half of it outside.
GlyphPictures::Shape GlyphPictures::Stroke(unsigned glyph, unsigned outline, float size)
{
    const auto [entry, isNew] =
        _strokes.try_emplace(std::uint64_t(outline) << 32 | glyph, nullptr, &FT_Done_Glyph);
    if (isNew) {
        FT_Stroker stroker = nullptr;
        FT_Glyph edge = Load(_face, glyph, StrokeSize).release();
        if (edge != nullptr && FT_Stroker_New(_face->glyph->library, &stroker) == 0) {
            FT_Stroker_Set(stroker, ToFixed(static_cast<float>(outline) / OutlineSteps * StrokeSize),
                           FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
            FT_Glyph_Stroke(&edge, stroker, 1);
            FT_Stroker_Done(stroker);
        }
        entry->second.reset(edge);
    }
    Glyph stroke = Copy(entry->second);
    const FT_Fixed scale = std::lround(size / StrokeSize * 0x10000);
    const FT_Matrix matrix{.xx = scale, .xy = 0, .yx = 0, .yy = scale};
    if (stroke != nullptr)
        FT_Glyph_Transform(stroke.get(), &matrix, nullptr);
    return stroke;
}

GlyphPictures::Picture GlyphPictures::Draw(const Typeface::Glyph& glyph, GlyphPart part, float size,
                                           unsigned outline)
{
    const Glyph letter = Load(_face, glyph.Index, size);
    const Glyph shape = part == GlyphPart::Face ? Copy(letter) : Stroke(glyph.Index, outline, size);
    const Area area = AreaOf(letter, shape);
    // Hardly any letter is so wide, unless it is damaged.
    if (std::max(area.Width(), area.Height()) > GlyphAtlas::PageSize)
        return Draw(glyph, part, size / 2, outline);

    std::vector<std::uint8_t> pixels = engine::Draw(shape, area);
    if (part != GlyphPart::Face) {
        const std::vector<std::uint8_t> inner = engine::Draw(letter, area);
        Fill(pixels, inner, area.Width(), static_cast<float>(outline) / OutlineSteps * size);
        if (part == GlyphPart::Outline)
            CutOut(pixels, inner, area.Width());
    }

    const GlyphAtlas::Place place = GlyphAtlas::Add(area.Width(), area.Height(), pixels);
    // Ends at the centres of the outermost pixels, so that their neighbours are never blended in.
    const Vec2 half(0.5f), corner(place.X, place.Y), extent(area.Width(), area.Height());
    const Vec2 inkMin = glyph.Ink.Min * size, inkSize = glyph.Ink.Size() * size;
    return {
        .page = place.page,
        .Generation = place.page->Generation(),
        .Uv = {(corner + half) / float(GlyphAtlas::PageSize),
               (corner + extent - half) / float(GlyphAtlas::PageSize)},
        .Area = {(Vec2(area.Left, area.Bottom) + half - inkMin) / inkSize,
               (Vec2(area.Right, area.Top) - half - inkMin) / inkSize},
    };
}

} // namespace engine
