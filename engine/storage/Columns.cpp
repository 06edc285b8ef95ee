/*
 * Carries the members of records into SQL parameters and back out of columns. Bind() goes by the
 * kind of the member, ReadColumn() by what the cell really holds: it turns the cell into a Json
 * value and leaves the conversion to ReadJson(). So a cell may have another type than Bind() would
 * have written, as long as ReadJson() accepts it.
 */
#include "engine/storage/Columns.h"

#include "engine/data/Base64.h"
#include "engine/data/Json.h"

#include <nlohmann/json.hpp>
#include <sqlite3.h>

namespace engine::detail {

namespace {

template <class T> const T& As(const void* member)
{
    // Unchecked: the kind that the caller switched on has to match the member's real type.
    return *static_cast<const T*>(member);
}

void BindText(sqlite3_stmt* statement, int index, const std::string& text)
{
    // SQLite makes its own copy, so the text may be a temporary, like that of WriteJson() below.
    sqlite3_bind_text64(statement, index, text.data(), text.size(), SQLITE_TRANSIENT, SQLITE_UTF8);
}

bool IsJson(ValueKind kind)
{
    return kind == ValueKind::Any || kind == ValueKind::Json || kind == ValueKind::List ||
           kind == ValueKind::Map || kind == ValueKind::Record;
}

Json ReadCell(sqlite3_stmt* statement, int index, ValueKind kind)
{
    // Reading a number as bytes would turn it into a text.
    const auto bytes = [&] {
        const auto* data = static_cast<const char*>(sqlite3_column_blob(statement, index));
        return std::string_view(data, static_cast<std::size_t>(sqlite3_column_bytes(statement, index)));
    };
    switch (sqlite3_column_type(statement, index)) {
    case SQLITE_INTEGER:
        // SQLite has no type of its own for truth values; Bind() stores them as 0 or 1.
        return kind == ValueKind::Bool ? Json(sqlite3_column_int(statement, index) != 0)
                                       : Json(sqlite3_column_int64(statement, index));
    case SQLITE_FLOAT:
        return sqlite3_column_double(statement, index);
    case SQLITE_TEXT:
        // The text 12 stays a text for a Text member but becomes the number 12 for one of kind
        // Any.
        return IsJson(kind) ? ParseJson(bytes()) : Json(bytes());
    case SQLITE_BLOB:
        return ToBase64({reinterpret_cast<const std::uint8_t*>(bytes().data()), bytes().size()});
    default:
        return nullptr;
    }
}

} // namespace

void Bind(sqlite3_stmt* statement, int index, const ValueType& type, const void* member)
{
    switch (type.Kind) {
    case ValueKind::Bool:
        sqlite3_bind_int(statement, index, As<bool>(member));
        break;
    case ValueKind::Int:
        sqlite3_bind_int(statement, index, As<int>(member));
        break;
    case ValueKind::Long:
        sqlite3_bind_int64(statement, index, As<std::int64_t>(member));
        break;
    case ValueKind::Date:
        sqlite3_bind_int64(statement, index, As<Date>(member).time_since_epoch().count());
        break;
    case ValueKind::Float:
        sqlite3_bind_double(statement, index, As<float>(member));
        break;
    case ValueKind::Double:
        sqlite3_bind_double(statement, index, As<double>(member));
        break;
    case ValueKind::Text:
        BindText(statement, index, As<std::string>(member));
        break;
    case ValueKind::Bytes: {
        // A null pointer would become a null.
        const auto& bytes = As<Bytes>(member);
        const void* data = bytes.empty() ? "" : static_cast<const void*>(bytes.data());
        sqlite3_bind_blob64(statement, index, data, bytes.size(), SQLITE_TRANSIENT);
        break;
    }
    case ValueKind::Optional:
        // The null stays if there is no element; otherwise the inner Bind() replaces it at the
        // same index.
        sqlite3_bind_null(statement, index);
        type.ForEach(member, [&](const std::string&, const void* element) {
            Bind(statement, index, type.Element(), element);
        });
        break;
    default:
        BindText(statement, index, WriteJson(type, member, JsonForm::Stored));
    }
}

void ReadColumn(sqlite3_stmt* statement, int index, const RecordClass::Column& column, void* record)
{
    // An empty optional is stored as null too, so it comes back empty only if the record had it
    // empty before.
    if (sqlite3_column_type(statement, index) == SQLITE_NULL)
        return;
    const ValueType& type = *column.Type;
    // An optional's cell looks like that of its element: a 1 in an optional Bool has to be read as
    // true, not as a number.
    const ValueKind kind = type.Kind == ValueKind::Optional ? type.Element().Kind : type.Kind;
    try {
        ReadJson(type, ReadCell(statement, index, kind), static_cast<char*>(record) + column.Offset,
                 JsonForm::Stored);
    } catch (const JsonError& error) {
        throw error.Within(std::string(column.Name));
    }
}

} // namespace engine::detail
