/*
 * Collects the content checks that register themselves while static variables are initialized.
 */
#include "engine/assets/ContentCheck.h"

namespace engine {

namespace {

std::vector<ContentCheck::Registration>& Registered()
{
    // Made on first use, so the order of the registrations doesn't matter, and never destroyed.
    static auto& checks = *new std::vector<ContentCheck::Registration>;
    return checks;
}

} // namespace

bool ContentCheck::Register(std::string_view name, Function check)
{
    Registered().push_back({name, check});
    return true;
}

const std::vector<ContentCheck::Registration>& ContentCheck::All()
{
    return Registered();
}

} // namespace engine
