/*
 * Links field initializers to the construction under way, and throws std::logic_error where it has
 * no field source or a required reference is missing.
 */
#include "engine/scene/Field.h"

#include <stdexcept>

namespace engine {

namespace detail {

FieldSource& CurrentFields()
{
    if (FieldSource* fields = Construction::Current().Fields())
        return *fields;
    throw std::logic_error("Only components have fields that a template fills.");
}

void FailOnMissing(const char* name)
{
    throw std::logic_error("The template has no '" + std::string(name) + "'.");
}

} // namespace detail

AwaitedEvent awaited(const char* name)
{
    // Called only to announce the event, so the returned value is ignored.
    detail::CurrentFields().Next(name, [](const char* event) {
        return FieldNeed{.Name = event, .Kind = FieldKind::Event, .IsOptional = true};
    });
    const std::string_view event = name;
    const std::size_t colon = event.find(':');
    if (colon == std::string_view::npos)
        return {.Name = event, .Clip = {}};
    // "pop:explode" gives the clip "pop" and the event "explode". Both are views into the name,
    // which has to outlive them, as a literal does.
    return {.Name = event.substr(colon + 1), .Clip = event.substr(0, colon)};
}

} // namespace engine
