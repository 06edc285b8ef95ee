/*
 * Turns JSON values into the FieldValue that a component's field asks for. Read() picks the
 * conversion by the kind of the need, checks the JSON type first and looks up references among the
 * assets. Any mismatch ends in Fail(), which throws std::runtime_error with the place in the
 * content in front, so a caller never gets a half-read value.
 */
#include "engine/scene/FieldReader.h"

#include "engine/scene/Template.h"

#include <algorithm>
#include <charconv>
#include <nlohmann/json.hpp>
#include <optional>
#include <stdexcept>

namespace engine {

namespace {

using Json = FieldReader::Json;

Vec4 ReadColor(const std::string& text, const std::string& where)
{
    unsigned rgba = 0;
    const char* end = text.data() + text.size();
    // Parsing has to reach the end of the text, which refuses "#12345G", where it stops at the G.
    // Eight hex digits still fit into 32 bits.
    const bool isColor = (text.size() == 7 || text.size() == 9) && text[0] == '#' &&
                         std::from_chars(text.data() + 1, end, rgba, 16).ptr == end;
    if (!isColor)
        FieldReader::Fail(where, "'" + text + "' is no colour: write #RRGGBB or #RRGGBBAA");
    // Without an alpha the colour is opaque: #FF8000 becomes FF8000FF. The upper three bytes are
    // then the colour and the lowest is the alpha, so 80 at the end gives 128/255, about 0.5.
    if (text.size() == 7)
        rgba = rgba << 8 | 255;
    const Color color = Color::FromHex(rgba >> 8, (rgba & 255) / 255.0f);
    return {color.R, color.G, color.B, color.A};
}

Vec4 ReadVector(const Json& json, const std::string& where)
{
    if (json.is_string())
        return ReadColor(json.get<std::string>(), where);
    // One number fills all four components, unlike a list, which leaves those it doesn't name at
    // 0: 3 gives (3, 3, 3, 3), but [1, 2] gives (1, 2, 0, 0).
    if (json.is_number())
        return Vec4(json.get<float>());
    if (!json.is_array() || json.size() < 2 || json.size() > 4)
        FieldReader::Fail(where, "a vector has 2 to 4 numbers, like [1, 2], or one for all");
    Vec4 vector{0};
    for (std::size_t i = 0; i < json.size(); ++i) {
        if (!json[i].is_number())
            FieldReader::Fail(where, "a vector has numbers only");
        vector[static_cast<int>(i)] = json[i].get<float>();
    }
    return vector;
}

} // namespace

FieldValue FieldReader::Read(const Json& json, const FieldNeed& need, const std::string& where) const
{
    FieldValue value{.IsGiven = true};
    switch (need.Kind) {
    case FieldKind::Bool:
        Expect(json.is_boolean(), where, "true or false");
        value.Integer = json.get<bool>();
        break;
    case FieldKind::Int:
        // A number written with a fraction is refused even if it is whole, like 2.0.
        Expect(json.is_number_integer(), where, "a whole number");
        value.Integer = json.get<int>();
        break;
    case FieldKind::Float:
        value.Numbers.x = ReadNumber(json, where);
        break;
    case FieldKind::Text:
        value.Text = ReadText(json, where);
        break;
    case FieldKind::Vector:
        value.Numbers = ReadVector(json, where);
        break;
    case FieldKind::Enum: {
        const auto found = std::ranges::find(need.Enumerators, ReadText(json, where));
        Expect(found != need.Enumerators.end(), where, "the name of a " + std::string(need.TypeName));
        // What is stored is the position in the need's list of names, so the third name gives 2.
        value.Integer = static_cast<int>(found - need.Enumerators.begin());
        break;
    }
    case FieldKind::Ease: {
        const std::optional<Ease> ease = Ease::Named(ReadText(json, where));
        // Throws for an unknown name, so the optional is never empty when it is read below.
        Expect(ease.has_value(), where, "the name of an ease, like OutQuad");
        value.ease = *ease;
        break;
    }
    case FieldKind::Reference:
        value.Asset = FindAsset(ReadText(json, where), need, where);
        break;
    // These kinds have no form as a single JSON value here, so they are refused whatever the JSON
    // holds.
    case FieldKind::Record:
    case FieldKind::Method:
    case FieldKind::Event:
        Fail(where, "only a template can hold this");
    }
    return value;
}

void* FieldReader::FindAsset(const std::string& key, const FieldNeed& need, const std::string& where) const
{
    // The need's type takes part in the search, so a key has to name an asset of the type that the
    // field refers to.
    void* asset = _assets.FindAsset(need.Type, key);
    if (asset == nullptr)
        Fail(where, "there is no " + std::string(need.TypeName) + " '" + key + "'");
    return asset;
}

std::string FieldReader::ReadText(const Json& json, const std::string& where)
{
    Expect(json.is_string(), where, "a text");
    return json.get<std::string>();
}

float FieldReader::ReadNumber(const Json& json, const std::string& where)
{
    Expect(json.is_number(), where, "a number");
    return json.get<float>();
}

void FieldReader::Fail(const std::string& where, const std::string& what)
{
    throw std::runtime_error(where + ": " + what);
}

void FieldReader::Expect(bool isRight, const std::string& where, const std::string& what)
{
    // The text completes the sentence: "a number" gives "it has to be a number" after the place.
    if (!isRight)
        Fail(where, "it has to be " + what);
}

} // namespace engine
