/*
 * Turns JSON text into C++ values whose layout a ValueType describes at run time. TryRead parses
 * the text, and ReadJson then chooses by kind and calls itself for the elements of lists, maps,
 * optionals and records. Values are written straight into the memory of the caller. An error is
 * thrown where it is found, and each level on the way out puts its own name or index in front,
 * until TryRead turns it into a text.
 */
#include "engine/data/Json.h"

#include "engine/data/Base64.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <limits>
#include <nlohmann/json.hpp>

namespace engine {

JsonError::JsonError(const std::string& where, const std::string& problem)
    : std::runtime_error(where.empty() ? problem : where + ": " + problem), _where(where), _problem(problem)
{
}

JsonError JsonError::Within(const std::string& where) const
{
    // A dot only goes in front of a member: "spices" around "[1].grams" gives "spices[1].grams",
    // and "[1]" around "grams" gives "[1].grams".
    const bool isMember = !_where.empty() && _where.front() != '[';
    return JsonError(where + (isMember ? "." : "") + _where, _problem);
}

namespace {

constexpr int DeepestNesting = 100;

// The text or comment begins at `at`.
std::size_t FindEndOfText(std::string_view json, std::size_t at)
{
    // Skips the character after a backslash, so that \" doesn't end the text. If the closing quote
    // is missing, the result is at or past the end, which also ends the caller's loop.
    for (++at; at < json.size() && json[at] != '"'; ++at)
        if (json[at] == '\\')
            ++at;
    return at;
}
std::size_t FindEndOfComment(std::string_view json, std::size_t at)
{
    using namespace std::string_view_literals;
    // A comment has to end here exactly where it ends for the parser, or brackets after it would
    // go uncounted.
    if (json.substr(at, 2) == "//")
        return std::min(json.find_first_of("\n\r\0"sv, at), json.size());
    if (json.substr(at, 2) == "/*")
        return std::min(json.find("*/", at + 2), json.size() - 1) + 1;
    return at;
}

// Checked before parsing, since the parser's callback gets slower the longer a list is.
bool IsNestedTooDeeply(std::string_view json)
{
    int depth = 0;
    for (std::size_t i = 0; i < json.size(); ++i) {
        switch (json[i]) {
        case '"':
            i = FindEndOfText(json, i);
            break;
        case '/':
            i = FindEndOfComment(json, i);
            break;
        case '[':
        case '{':
            if (++depth > DeepestNesting)
                return true;
            break;
        case ']':
        case '}':
            --depth;
            break;
        }
    }
    return false;
}

} // namespace

Json ParseJson(std::string_view text)
{
    if (IsNestedTooDeeply(text))
        throw JsonError("it is nested too deeply");
    try {
        return Json::parse(text, nullptr, true, /*ignore_comments*/ true);
    } catch (const Json::exception& error) {
        // Cuts off the library's error number.
        const std::string_view problem = error.what();
        throw JsonError(std::string(problem.substr(problem.find("] ") + 2)));
    }
}

namespace detail {

namespace {

// Never returns, so functions with a result may end with a call to it.
[[noreturn]] void FailOn(const Json& json, const char* expected)
{
    std::string found = WriteJson(json);
    if (found.size() > 40)
        found = found.substr(0, 40) + "...";
    throw JsonError(fmt::format("{} was expected, not {}", expected, found));
}

template <class T> bool IsWhole(const Json& json)
{
    using Limits = std::numeric_limits<T>;
    // Has to come first, since is_number_integer() is true for unsigned numbers as well:
    // 18446744073709551615 would be read as -1 below.
    if (json.is_number_unsigned())
        return json.get<std::uint64_t>() <= static_cast<std::uint64_t>(Limits::max());
    if (json.is_number_integer())
        return json.get<std::int64_t>() >= Limits::min() && json.get<std::int64_t>() <= Limits::max();
    // 3.0 is as good as 3. A double holds whole numbers of 53 bits.
    const double number = json.is_number() ? json.get<double>() : 0.5;
    constexpr double largest = sizeof(T) == 4 ? 2147483647.0 : 9007199254740992.0;
    return std::trunc(number) == number && std::abs(number) <= largest;
}

template <class T> T ReadNumber(const Json& json)
{
    // A double that is too large for a float becomes infinite and is refused.
    if (!json.is_number() || !std::isfinite(json.get<T>()))
        FailOn(json, "a number");
    return json.get<T>();
}

Value ReadAny(const Json& json)
{
    if (json.is_boolean())
        return json.get<bool>();
    // A whole number beyond 64 bits with sign falls through to double.
    if (json.is_number_integer() && IsWhole<std::int64_t>(json))
        return json.get<std::int64_t>();
    if (json.is_number())
        return json.get<double>();
    if (json.is_string())
        return json.get<std::string>();
    // Null, lists and objects give an empty Value.
    return {};
}

// Types that plain JSON can't express are wrapped in an object whose only member names the type:
// {"float":0.1} is a float, whereas a bare 0.1 is a double. An unknown name gives an empty Value.
Value ReadStoredAny(const Json& json)
{
    if (!json.is_object() || json.size() != 1)
        return ReadAny(json);
    const std::string& kind = json.begin().key();
    const Json& content = json.begin().value();
    if (kind == "float" && content.is_number())
        return ReadNumber<float>(content);
    if (kind == "date" && content.is_number_integer())
        return Date(Ticks(content.get<std::int64_t>()));
    if (kind == "bytes" && content.is_string())
        return FromBase64(content.get_ref<const std::string&>()).value_or(Bytes());
    return {};
}

template <class T> T ReadWhole(const Json& json)
{
    if (!IsWhole<T>(json))
        FailOn(json, sizeof(T) == 4 ? "a whole number of 32 bits" : "a whole number");
    return json.get<T>();
}

std::string ReadPlainText(const Json& json)
{
    // The number is written again from its parsed value: 12 becomes "12" and 1.5 becomes "1.5".
    if (json.is_number())
        return json.dump();
    // FailOn throws, so the empty text only gives the expression its type.
    return json.is_string() ? json.get<std::string>() : (FailOn(json, "a text"), "");
}

Bytes ReadBytes(const Json& json)
{
    if (json.is_string())
        if (std::optional<Bytes> bytes = FromBase64(json.get_ref<const std::string&>()))
            return std::move(*bytes);
    FailOn(json, "bytes as Base64");
}

Date ReadDate(const Json& json)
{
    // A whole number counts ticks of 100 nanoseconds since 1970.
    if (json.is_number_integer())
        return Date(Ticks(json.get<std::int64_t>()));
    if (json.is_string())
        if (const std::optional<Date> date = ParseDate(json.get_ref<const std::string&>()))
            return *date;
    FailOn(json, "a date like 2026-12-18T09:52:22Z");
}

// Add supplies the place for the element, which is filled before the next one is added. Lists pass
// an empty key.
void ReadElement(const ValueType& type, const Json& json, void* whole, const std::string& key,
                 const std::string& where, JsonForm form)
{
    try {
        ReadJson(type.Element(), json, type.Add(whole, key), form);
    } catch (const JsonError& error) {
        throw error.Within(where);
    }
}

void ReadList(const ValueType& type, const Json& json, void* value, JsonForm form)
{
    if (!json.is_array())
        FailOn(json, "a list");
    // The list replaces the default instead of being appended to it.
    type.Clear(value);
    for (std::size_t i = 0; i < json.size(); ++i)
        ReadElement(type, json[i], value, {}, fmt::format("[{}]", i), form);
}

void ReadMap(const ValueType& type, const Json& json, void* value, JsonForm form)
{
    if (form == JsonForm::Stored ? !json.is_array() : !json.is_object())
        FailOn(json, "an object");
    type.Clear(value);
    if (form == JsonForm::Usual) {
        for (const auto& [key, element] : json.items())
            ReadElement(type, element, value, key, key, form);
    } else {
        // The stored form is a flat list in which keys and values alternate: for ["a",1,"b",2],
        // the round with i = 2 reads key "b" and value 2. A key without a value at the end is
        // skipped.
        for (std::size_t i = 0; i + 1 < json.size(); i += 2)
            ReadElement(type, json[i + 1], value, ReadPlainText(json[i]), fmt::format("[{}]", i), form);
    }
}

bool CanBeNull(const ValueType& type)
{
    return type.Kind == ValueKind::Any || type.Kind == ValueKind::Json || type.Kind == ValueKind::Optional;
}

bool IsSameName(std::string_view a, std::string_view b)
{
    // Changes ASCII letters only; other bytes have to be equal.
    const auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; };
    return std::ranges::equal(a, b, {}, lower, lower);
}

} // namespace

// The casts are unchecked: `value` has to point to a live object of exactly the type that `type`
// describes.
void ReadJson(const ValueType& type, const Json& json, void* value, JsonForm form)
{
    switch (type.Kind) {
    case ValueKind::Bool:
        *static_cast<bool*>(value) =
            json.is_boolean() ? json.get<bool>() : (FailOn(json, "true or false"), false);
        break;
    case ValueKind::Int:
        *static_cast<int*>(value) = ReadWhole<int>(json);
        break;
    case ValueKind::Long:
        *static_cast<std::int64_t*>(value) = ReadWhole<std::int64_t>(json);
        break;
    case ValueKind::Float:
        *static_cast<float*>(value) = ReadNumber<float>(json);
        break;
    case ValueKind::Double:
        *static_cast<double*>(value) = ReadNumber<double>(json);
        break;
    case ValueKind::Text:
        *static_cast<std::string*>(value) = ReadPlainText(json);
        break;
    case ValueKind::Bytes:
        *static_cast<Bytes*>(value) = ReadBytes(json);
        break;
    case ValueKind::Date:
        *static_cast<Date*>(value) = ReadDate(json);
        break;
    case ValueKind::Any:
        *static_cast<Value*>(value) = form == JsonForm::Stored ? ReadStoredAny(json) : ReadAny(json);
        break;
    case ValueKind::Json:
        static_cast<JsonText*>(value)->Text = WriteJson(json);
        break;
    case ValueKind::List:
        ReadList(type, json, value, form);
        break;
    case ValueKind::Map:
        ReadMap(type, json, value, form);
        break;
    case ValueKind::Optional:
        // Cleared first, so a null also removes a default.
        type.Clear(value);
        if (!json.is_null())
            ReadJson(type.Element(), json, type.Add(value, {}), form);
        break;
    case ValueKind::Record:
        // A record's own function applies to usual JSON only. The stored form always consists of
        // the columns.
        if (type.FromJson != nullptr && form == JsonForm::Usual)
            type.FromJson(json, value);
        else
            ReadColumns(type.Class(), json, value, form);
        break;
    }
}

void ReadColumns(const RecordClass& record, const Json& json, void* value, JsonForm form)
{
    if (!json.is_object())
        FailOn(json, "an object");
    // Goes through the JSON rather than the columns, so a column that isn't mentioned is left
    // untouched. If two names differ only in case, the later one wins.
    for (const auto& [name, content] : json.items()) {
        const auto column = std::ranges::find_if(
            record.Columns, [&](std::string_view known) { return IsSameName(known, name); },
            &RecordClass::Column::Name);
        // For kinds that know null it is a value and is read; for others it means the default.
        if (column == record.Columns.end() || (content.is_null() && !CanBeNull(*column->Type)))
            continue;
        try {
            ReadJson(*column->Type, content, static_cast<char*>(value) + column->Offset, form);
        } catch (const JsonError& error) {
            throw error.Within(name);
        }
    }
}

std::string TryRead(const ValueType& type, std::string_view text, std::string_view source, void* value)
{
    try {
        const bool isEmpty = text.find_first_not_of(" \t\r\n") == std::string_view::npos;
        // A blank text counts as null: an optional becomes empty, while a record reports that an
        // object was expected.
        ReadJson(type, isEmpty ? Json() : ParseJson(text), value, JsonForm::Usual);
    } catch (const JsonError& error) {
        // The value may be half filled by now, so the caller has to discard it.
        return fmt::format("{}: {}", source, error.what());
    } catch (const Json::exception& error) {
        return fmt::format("{}: {}", source, error.what());
    }
    return {};
}

} // namespace detail

} // namespace engine
