/*
 * Connects field initialisers to the template source of the object under construction, and throws
 * std::logic_error where there is no such source.
 */
#include "engine/Field.h"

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
    // The call's result is dropped: the event is announced as an optional need, and only its name
    // is returned.
    detail::CurrentFields().Next(name, [](const char* event) {
        return FieldNeed{.Name = event, .Kind = FieldKind::Event, .IsOptional = true};
    });
    return {name};
}

} // namespace engine
