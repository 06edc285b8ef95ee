#pragma once

#include "engine/data/RecordClass.h"
#include "engine/data/Result.h"

#include <stdexcept>

namespace engine {

using Json = nlohmann::ordered_json;

// An error in JSON that is read, with its place: "steps[3].rewards: a list was expected, not 5".
class JsonError : public std::runtime_error {
public:
    explicit JsonError(const std::string& problem) : JsonError({}, problem) {}
    // The same error with `where` in front of its own place: "steps" for a member, "[3]" for an element.
    JsonError Within(const std::string& where) const;

private:
    JsonError(const std::string& where, const std::string& problem);

    std::string _where;
    std::string _problem;
};

// Parses JSON that may have comments. Throws a JsonError if it is wrong or nested so deeply that reading it
// could overflow the stack.
Json ParseJson(std::string_view text);

// Stored is for the database and keeps the exact type of every Value. Usual is plain JSON for everybody else.
enum class JsonForm { Usual, Stored };

namespace detail {

std::string WriteJson(const ValueType& type, const void* value, JsonForm form);
std::string WriteJson(const Json& json);
void WriteColumns(const RecordClass& record, const void* value, Json& json);

// Throw a JsonError.
void ReadJson(const ValueType& type, const Json& json, void* value, JsonForm form);
void ReadColumns(const RecordClass& record, const Json& json, void* value, JsonForm form);

// Returns the error, or an empty text.
std::string TryRead(const ValueType& type, std::string_view text, std::string_view source, void* value);

} // namespace detail

// Compact, with the columns in the order of the members.
template <class T> std::string ToJson(const T& value)
{
    return detail::WriteJson(ValueTypeOf<T>(), &value, JsonForm::Usual);
}

// Names match in any case. Missing members and nulls keep their default, unknown members are ignored, and a
// number may stand for a text. Comments are allowed. An empty text can only be read into an optional. Errors
// name the source.
template <class T> Result<T> FromJson(std::string_view text, std::string_view source = "JSON")
{
    T value{};
    std::string error = detail::TryRead(ValueTypeOf<T>(), text, source, &value);
    return error.empty() ? Result<T>(std::move(value)) : Result<T>::Failed(std::move(error));
}

// A record that is more than its columns in JSON has one or both of these functions beside it. They may throw
// a JsonError.
//     void to_json(Json& json, const BoardStep& step)
//     {
//         ColumnsToJson(json, step);
//         json["kind"] = step.Kind();
//     }
//     void from_json(const Json& json, BoardStep& step);
template <class T> void ColumnsToJson(Json& json, const T& record)
{
    detail::WriteColumns(RecordClassOf<T>(), &record, json);
}
template <class T> void ColumnsFromJson(const Json& json, T& record)
{
    detail::ReadColumns(RecordClassOf<T>(), json, &record, JsonForm::Usual);
}

} // namespace engine
