#include "engine/assets/ContentCheck.h"

#include <vector>

namespace engine {

namespace {

std::vector<ContentCheck::Check>& Checks()
{
    static std::vector<ContentCheck::Check> checks;
    return checks;
}

} // namespace

bool ContentCheck::Register(Check check)
{
    Checks().push_back(check);
    return true;
}

void ContentCheck::RunAll(BundleStore& bundles)
{
    for (const Check check : Checks())
        check(bundles);
}

} // namespace engine
