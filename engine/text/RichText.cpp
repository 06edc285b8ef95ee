/*
 * Reads a text letter by letter and gives each one the colour and size that hold at its place.
 * Begin() sets the text, then Next() is called until it returns false. Opening tags put their
 * value on a pile and closing tags take it off, so tags of one kind can be nested. What isn't a
 * valid tag is shown as text.
 */
#include "engine/text/RichText.h"

#include "engine/text/Utf8.h"

#include <charconv>

namespace engine {

namespace {

// The whole of the text as a number, or nothing.
template <class Number, class... Format>
std::optional<Number> Read(std::string_view text, const Format&... format)
{
    Number number{};
    const char* end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, number, format...);
    // The number has to reach the end of the text, so "12px" is refused rather than read as 12.
    return !text.empty() && error == std::errc() && stop == end ? std::optional(number) : std::nullopt;
}

std::optional<Color> ReadColor(std::string_view text)
{
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9))
        return {};
    const std::optional<unsigned> rgb = Read<unsigned>(text.substr(1, 6), 16);
    // Without its own two digits the alpha is full. "#FF000080" has 128 / 255, about a half.
    const std::optional<unsigned> alpha = text.size() == 9 ? Read<unsigned>(text.substr(7), 16) : 255u;
    return rgb && alpha ? std::optional(Color::FromHex(*rgb, *alpha / 255.0f)) : std::nullopt;
}

std::optional<RichTextReader::FontSize> ReadSize(std::string_view text)
{
    const bool isRelative = text.ends_with('%');
    text.remove_suffix(isRelative ? 1 : 0);
    const std::optional<float> value = Read<float>(text);
    // Written as a negation to refuse "nan" too, for which every comparison is false.
    if (!value || !(*value >= 0 && *value < 10000))
        return {};
    return RichTextReader::FontSize{.IsRelative = isRelative, .Value = isRelative ? *value / 100 : *value};
}

// Puts the value on the pile, if the tag had a valid one.
template <class Value> bool Open(std::vector<Value>& pile, const std::optional<Value>& value)
{
    if (value)
        pile.push_back(*value);
    return value.has_value();
}

// True even for an empty pile, so a surplus closing tag is swallowed and not shown.
template <class Value> bool Close(std::vector<Value>& pile)
{
    if (!pile.empty())
        pile.pop_back();
    return true;
}

} // namespace

void RichTextReader::Begin(std::string_view text, Markup markup, std::size_t pictureCount)
{
    // This is a view, so the text has to outlive the reading.
    _rest = text;
    _markup = markup;
    _pictureCount = pictureCount;
    // Tags left open in the previous text must not colour this one.
    _colors.clear();
    _sizes.clear();
}

bool RichTextReader::Next(Letter& letter)
{
    letter.Picture.reset();
    // Skips tags until a picture or something else comes. A '<' that begins no valid tag is left
    // in place and read as a letter below.
    while (_markup == Markup::On && _rest.starts_with('<') && TakeTag(letter) && !letter.Picture)
        ;
    if (!letter.Picture) {
        if (_rest.empty())
            return false;
        letter.Code = TakeLetter(_rest);
    }
    letter.Tint = _colors.empty() ? std::nullopt : std::optional(_colors.back());
    letter.Size = _sizes.empty() ? FontSize{} : _sizes.back();
    return true;
}

bool RichTextReader::TakeTag(Letter& letter)
{
    // On failure the rest stays untouched, as Next() needs it. In "<b <size=50%>" the first try
    // fails, and the inner tag is found once its own '<' is reached.
    const std::size_t end = _rest.find('>');
    if (end == std::string_view::npos)
        return false;
    const std::string_view tag = _rest.substr(1, end - 1);
    const std::size_t equals = tag.find('=');
    const std::string_view name = tag.substr(0, equals);
    const std::string_view value = equals == std::string_view::npos ? "" : tag.substr(equals + 1);

    bool isTag = false;
    if (tag == "/color") {
        isTag = Close(_colors);
    } else if (tag == "/size") {
        isTag = Close(_sizes);
    } else if (name == "color") {
        isTag = Open(_colors, ReadColor(value));
    } else if (name == "size") {
        isTag = Open(_sizes, ReadSize(value));
    } else if (name == "sprite") {
        const std::optional<std::size_t> picture = Read<std::size_t>(value);
        // A picture that doesn't exist leaves the tag visible as text.
        isTag = picture && *picture < _pictureCount;
        if (isTag) {
            letter.Picture = picture;
            letter.Code = PictureCode;
        }
    }
    if (isTag)
        _rest.remove_prefix(end + 1);
    return isTag;
}

} // namespace engine
