/*
 * Turns values in memory into JSON text, guided by a ValueType that tells how to reach them
 * without knowing their C++ type. A Writer appends to a single string: Write chooses by kind, and
 * lists, maps, optionals and records lead back to it for what they hold. The form is fixed at
 * construction and holds for the whole tree. A record with its own to_json leaves this path in the
 * usual form: the library makes its text, which is then appended. A Writer serves one document, as
 * Take moves the text out.
 */
#include "engine/data/Base64.h"
#include "engine/data/Json.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace engine::detail {

namespace {

// Writes straight into a text: a document of the library's in between would take most of the time.
class Writer {
public:
    explicit Writer(JsonForm form) : _isStored(form == JsonForm::Stored) {}

    void Write(const ValueType& type, const void* value);
    void WriteColumns(const RecordClass& record, const void* value);
    std::string Take() { return std::move(_text); }

private:
    // Nothing checks the cast, so the kind of the ValueType must match the object behind the
    // pointer.
    template <class T> static const T& As(const void* value) { return *static_cast<const T*>(value); }

    void WriteBool(bool value) { _text += value ? "true" : "false"; }
    void WriteWhole(std::int64_t number) { fmt::format_to(std::back_inserter(_text), "{}", number); }
    template <class T> void WriteNumber(T number);
    void WriteText(std::string_view text);
    void WriteAny(const Value& value);
    void WriteElements(const ValueType& type, const void* value);
    void WriteRecord(const ValueType& type, const void* value);

    // Before each part but the first.
    void Separate()
    {
        // The last character tells whether a part came before: after "[1" a comma is due, after
        // "[" none. A text that ends in a bracket doesn't mislead this, as its closing quote comes
        // last. The string must not be empty, so callers write their opening bracket first.
        if (_text.back() != '[' && _text.back() != '{')
            _text += ',';
    }

    std::string _text;
    bool _isStored;
};

// Writes the fewest digits that give the same number again, always with a point or an exponent.
template <class T> void Writer::WriteNumber(T number)
{
    // JSON has no infinity and no NaN.
    if (!std::isfinite(number)) {
        _text += "null";
        return;
    }
    // The shortest form of a double takes at most 24 characters, as in -2.2250738585072014e-308,
    // so to_chars has room enough.
    std::array<char, 32> digits;
    const std::string_view written(digits.begin(), std::to_chars(digits.begin(), digits.end(), number).ptr);
    _text += written;
    // 3.0 comes out of to_chars as "3" and becomes "3.0", which a reader can tell from a whole
    // number. 1e+30 has its exponent and stays as it is.
    if (written.find_first_of(".e") == std::string_view::npos)
        _text += ".0";
}

void Writer::WriteText(std::string_view text)
{
    // The bytes of UTF-8 beyond ASCII fail this test whether char is signed (below ' ') or not
    // (above 127), as do control characters.
    const auto isPlain = [](char c) { return c >= ' ' && c < 127 && c != '"' && c != '\\'; };
    // Plain text is copied between quotes without a document of the library's. Everything else is
    // escaped by the library, which replaces invalid UTF-8 where it would throw by default.
    if (std::ranges::all_of(text, isPlain))
        _text.append("\"").append(text).append("\"");
    else
        _text += Json(text).dump(-1, ' ', false, Json::error_handler_t::replace);
}

// The stored form names the kinds that JSON lacks, so that they are read back as such. In the usual form a
// float is a number, and bytes and dates become null.
void Writer::WriteAny(const Value& value)
{
    value.Visit([this](const auto& content) {
        using T = std::remove_cvref_t<decltype(content)>;
        const char* kind = nullptr;
        if constexpr (std::is_same_v<T, float>)
            kind = "float";
        else if constexpr (std::is_same_v<T, Bytes>)
            kind = "bytes";
        else if constexpr (std::is_same_v<T, Date>)
            kind = "date";
        // A float of 1.5 is stored as {"float":1.5}, but is plain 1.5 in the usual form.
        const bool isNamed = _isStored && kind != nullptr;
        if (isNamed)
            _text.append("{\"").append(kind).append("\":");

        // The order counts: bytes and dates without a name end at null before their own branches
        // are reached. Content of a type not listed here becomes null in both forms.
        if constexpr (std::is_same_v<T, bool>)
            WriteBool(content);
        else if constexpr (std::is_same_v<T, std::int64_t>)
            WriteWhole(content);
        else if constexpr (std::is_floating_point_v<T>)
            WriteNumber(content);
        else if constexpr (std::is_same_v<T, std::string>)
            WriteText(content);
        else if (!isNamed)
            _text += "null";
        else if constexpr (std::is_same_v<T, Bytes>)
            WriteText(ToBase64(content));
        else if constexpr (std::is_same_v<T, Date>)
            WriteWhole(content.time_since_epoch().count());

        if (isNamed)
            _text += '}';
    });
}

// A stored map is a list of keys and values in turn, which is read faster than an object.
void Writer::WriteElements(const ValueType& type, const void* value)
{
    // With the key "a" and the value 1, the stored form is ["a",1] and the usual one {"a":1}.
    const bool isObject = type.Kind == ValueKind::Map && !_isStored;
    _text += isObject ? '{' : '[';
    type.ForEach(value, [&](const std::string& key, const void* element) {
        Separate();
        if (type.Kind == ValueKind::Map) {
            WriteText(key);
            _text += isObject ? ':' : ',';
        }
        Write(type.Element(), element);
    });
    _text += isObject ? '}' : ']';
}

void Writer::WriteRecord(const ValueType& type, const void* value)
{
    if (type.ToJson == nullptr || _isStored) {
        WriteColumns(type.Class(), value);
    } else {
        // Only the usual form asks the record's own to_json. The stored form goes by the columns
        // even if there is one.
        Json json;
        type.ToJson(value, json);
        _text += WriteJson(json);
    }
}

void Writer::WriteColumns(const RecordClass& record, const void* value)
{
    _text += '{';
    for (const RecordClass::Column& column : record.Columns) {
        // Offsets count bytes from the start of the record, hence the char pointer.
        const void* member = static_cast<const char*>(value) + column.Offset;
        // ForEach visits an optional only if it has content, and that visit clears the flag.
        // Columns that aren't marked skip the check and are written even when empty.
        bool isLeftOut = column.IsLeftOut;
        if (isLeftOut)
            column.Type->ForEach(member, [&](const std::string&, const void*) { isLeftOut = false; });
        if (isLeftOut)
            continue;
        Separate();
        WriteText(column.Name);
        _text += ':';
        Write(*column.Type, member);
    }
    _text += '}';
}

void Writer::Write(const ValueType& type, const void* value)
{
    switch (type.Kind) {
    case ValueKind::Bool:
        return WriteBool(As<bool>(value));
    case ValueKind::Int:
        // Enumerations come this way too and are written as their number, not their name.
        return WriteWhole(As<int>(value));
    case ValueKind::Long:
        return WriteWhole(As<std::int64_t>(value));
    case ValueKind::Float:
        return WriteNumber(As<float>(value));
    case ValueKind::Double:
        return WriteNumber(As<double>(value));
    case ValueKind::Text:
        return WriteText(As<std::string>(value));
    case ValueKind::Bytes:
        // The column's type already tells the reader that these are bytes, so they need no name
        // around them, unlike in WriteAny. The same goes for dates.
        return WriteText(ToBase64(As<Bytes>(value)));
    case ValueKind::Date:
        return _isStored ? WriteWhole(As<Date>(value).time_since_epoch().count())
                         : WriteText(FormatDate(As<Date>(value)));
    case ValueKind::Any:
        return WriteAny(As<Value>(value));
    case ValueKind::Json:
        // Goes in unchanged and unchecked, so it has to be one complete JSON value.
        _text += As<JsonText>(value).Text;
        return;
    case ValueKind::List:
    case ValueKind::Map:
        return WriteElements(type, value);
    case ValueKind::Optional: {
        // An empty optional isn't visited and leaves the length as it was, which is the sign to
        // write null. An empty string inside adds its two quotes and so isn't taken for it.
        const std::size_t length = _text.size();
        type.ForEach(value, [&](const std::string&, const void* element) { Write(type.Element(), element); });
        _text += _text.size() == length ? "null" : "";
        return;
    }
    case ValueKind::Record:
        return WriteRecord(type, value);
    }
}

} // namespace

std::string WriteJson(const ValueType& type, const void* value, JsonForm form)
{
    Writer writer(form);
    writer.Write(type, value);
    return writer.Take();
}

std::string WriteJson(const Json& json)
{
    return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

// Goes straight to the columns, past the record's own to_json, so a to_json that calls this
// doesn't end up in itself again. Nested records still use theirs. The text is parsed back, so
// both ways share the same rules for columns.
void WriteColumns(const RecordClass& record, const void* value, Json& json)
{
    Writer writer(JsonForm::Usual);
    writer.WriteColumns(record, value);
    json = ParseJson(writer.Take());
}

} // namespace engine::detail
