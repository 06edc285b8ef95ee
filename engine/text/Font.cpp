/*
 * Reads a font from memory and gives measures, glyphs and kerning in units of the font's em.
 * FreeType reads the outlines and HarfBuzz works out the kerning; both work on the same bytes,
 * which the font keeps. Find() and Kerning() are const but fill caches without a lock, so a font
 * must not be used by several threads at once. Letters that a font lacks come from the default
 * font, and a glyph's Source tells which font it belongs to.
 */
#include "engine/text/Font.h"

#include "engine/Log.h"
#include "engine/text/GlyphPictures.h"

#include <array>
#include <ft2build.h>
#include <hb.h>
#include <stdexcept>
#include <unordered_map>

#include FT_FREETYPE_H
#include FT_BBOX_H
#include FT_TRUETYPE_TABLES_H

namespace engine {

REGISTER_ASSET(Font, ".ttf", ".otf");

namespace {

// Not owned. A font that is destroyed while it is the default resets this to null.
const Font* defaultFont = nullptr;

template <class T> using Closed = std::unique_ptr<T, void (*)(T*)>;

// FreeType's libraries must not be shared between threads, and fonts are loaded on any.
FT_Library OpenLibrary()
{
    FT_Library library = nullptr;
    if (FT_Init_FreeType(&library) != 0)
        throw std::runtime_error("FreeType does not start");
    return library;
}

FT_Face OpenFace(FT_Library library, const AssetFile& file)
{
    FT_Face face = nullptr;
    const auto* content = reinterpret_cast<const FT_Byte*>(file.Content.data());
    // FreeType doesn't copy the content, so the file's bytes must stay in place as long as the
    // face.
    if (FT_New_Memory_Face(library, content, static_cast<FT_Long>(file.Content.size()), 0, &face) != 0 ||
        !FT_IS_SCALABLE(face)) {
        FT_Done_Face(face);
        throw std::runtime_error("it is no scalable font");
    }
    return face;
}

hb_font_t* OpenShaper(const AssetFile& file)
{
    // The blob refers to the file's bytes without a copy. The font holds the face and the face
    // holds the blob, so the two destroy calls below only give up this function's own references.
    hb_blob_t* blob = hb_blob_create(file.Content.data(), static_cast<unsigned>(file.Content.size()),
                                     HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    hb_face_t* face = hb_face_create(blob, 0);
    hb_font_t* font = hb_font_create(face);
    hb_face_destroy(face);
    hb_blob_destroy(blob);
    return font;
}

} // namespace

// The letters' measures are read once each.
struct Font::Face {
    explicit Face(AssetFile file) : File(std::move(file)) {}

    // The order of the members matters: each one is built from those above it, and destruction
    // runs the other way, so the face closes before its library and the bytes go last.
    AssetFile File;
    Closed<FT_LibraryRec_> Library{OpenLibrary(), [](FT_Library library) { FT_Done_FreeType(library); }};
    Closed<FT_FaceRec_> Type{OpenFace(Library.get(), File), [](FT_Face face) { FT_Done_Face(face); }};
    Closed<hb_font_t> Shaper{OpenShaper(File), &hb_font_destroy};
    Closed<hb_buffer_t> Buffer{hb_buffer_create(), &hb_buffer_destroy};
    GlyphPictures Pictures{Type.get()};
    // With 1000 units per em, an advance of 600 units becomes 0.6.
    float Unit = 1.0f / Type->units_per_EM;
    Measures Lines;
    std::unordered_map<char32_t, Glyph> Glyphs;
    std::unordered_map<std::uint64_t, float> Kernings;

    Glyph Read(const Font& font, char32_t letter) const;
    float ReadKerning(char32_t first, char32_t second) const;
};

Typeface::Glyph Font::Face::Read(const Font& font, char32_t letter) const
{
    // Source is set even if loading fails below. Find() takes a glyph with a Source as read, so it
    // won't try a bad one again; its advance and ink keep their defaults.
    Glyph glyph{.Source = &font, .Letter = letter, .Index = FT_Get_Char_Index(Type.get(), letter)};
    if (FT_Load_Glyph(Type.get(), glyph.Index, FT_LOAD_NO_SCALE) != 0)
        return glyph;
    glyph.Advance = static_cast<float>(Type->glyph->metrics.horiAdvance) * Unit;
    FT_BBox box{};
    // A space has no points, so its box stays at zero.
    if (Type->glyph->outline.n_points > 0)
        FT_Outline_Get_BBox(&Type->glyph->outline, &box);
    glyph.Ink = {Vec2(box.xMin, box.yMin) * Unit, Vec2(box.xMax, box.yMax) * Unit};
    return glyph;
}

float Font::Face::ReadKerning(char32_t first, char32_t second) const
{
    // A ligature would replace both letters by one glyph, and the difference in width would be
    // taken for kerning.
    static const std::array<hb_feature_t, 2> features{
        {{HB_TAG('l', 'i', 'g', 'a'), 0, 0, HB_FEATURE_GLOBAL_END},
         {HB_TAG('c', 'a', 'l', 't'), 0, 0, HB_FEATURE_GLOBAL_END}}
    };
    const std::array<hb_codepoint_t, 2> letters{first, second};
    const auto measure = [&](int from, int count) {
        // Clearing also resets script and direction, so they are guessed anew for each
        // measurement.
        hb_buffer_clear_contents(Buffer.get());
        hb_buffer_add_codepoints(Buffer.get(), letters.data(), 2, static_cast<unsigned>(from), count);
        hb_buffer_guess_segment_properties(Buffer.get());
        hb_shape(Shaper.get(), Buffer.get(), features.data(), features.size());
        unsigned length = 0;
        const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(Buffer.get(), &length);
        int advance = 0;
        for (unsigned i = 0; i < length; ++i)
            advance += positions[i].x_advance;
        return advance;
    };
    // What the pair's width differs by from its letters' own widths. If A takes 700 units, V 680
    // and the pair 1300, the kerning is -80 units, or -0.08 at 1000 units per em.
    return static_cast<float>(measure(0, 2) - measure(0, 1) - measure(1, 1)) * Unit;
}

Font::Font(AssetFile file) : _face(std::make_unique<Face>(std::move(file)))
{
    const FT_Face face = _face->Type.get();
    const auto* table = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(face, FT_SFNT_OS2));
    // The table has this field only from version 2 on. Otherwise the top of the H serves, taken
    // with Read() because Find() could answer with another font's glyph.
    const bool hasCapitalHeight = table != nullptr && table->version >= 2 && table->sCapHeight > 0;
    _face->Lines = {
        .Ascent = face->ascender * _face->Unit,
        .Descent = face->descender * _face->Unit,
        .CapitalHeight =
            hasCapitalHeight ? table->sCapHeight * _face->Unit : _face->Read(*this, U'H').Ink.Max.y,
        .LineHeight = face->height * _face->Unit,
    };
}

Font::~Font()
{
    if (defaultFont == this)
        defaultFont = nullptr;
}

void Font::SetDefault(const Font* font)
{
    defaultFont = font;
}

const Font* Font::Default()
{
    return defaultFont;
}

const Typeface::Measures& Font::Lines() const
{
    return _face->Lines;
}

const Typeface::Glyph& Font::Find(char32_t letter) const
{
    // A new entry has no Source yet. It stays so while the default font supplies the letter, so a
    // later default is asked in its turn. References to entries survive the map's growth, so
    // callers may keep them as long as the font that owns them.
    const auto [entry, isNew] = _face->Glyphs.try_emplace(letter);
    Glyph& glyph = entry->second;
    if (isNew && FT_Get_Char_Index(_face->Type.get(), letter) != 0)
        glyph = _face->Read(*this, letter);
    if (glyph.Source != nullptr)
        return glyph;
    // This goes one step deep at most, since the default font doesn't ask itself.
    if (defaultFont != nullptr && defaultFont != this)
        return defaultFont->Find(letter);
    // The glyph stored below has a Source, so each letter is reported once per font.
    Log::W("Font", "{} lacks U+{:04X}.", _face->File.Key, static_cast<std::uint32_t>(letter));
    // The font's own glyph for unknown letters.
    return glyph = _face->Read(*this, letter);
}

float Font::Kerning(const Glyph& first, const Glyph& second) const
{
    if (first.Source != second.Source)
        return 0;
    // Both glyphs come from one other font, as two fallback letters do. That font finds itself as
    // their Source and measures them.
    if (first.Source != this)
        return first.Source->Kerning(first, second);
    // The first letter fills the upper 32 bits, so "AV" and "VA" have entries of their own.
    const std::uint64_t pair = static_cast<std::uint64_t>(first.Letter) << 32 | second.Letter;
    const auto [entry, isNew] = _face->Kernings.try_emplace(pair);
    if (isNew)
        entry->second = _face->ReadKerning(first.Letter, second.Letter);
    return entry->second;
}

GlyphPictures& Font::Pictures() const
{
    return _face->Pictures;
}

} // namespace engine
