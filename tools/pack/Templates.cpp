#include "tools/pack/Templates.h"

#include <algorithm>
#include <stdexcept>

namespace tools {

Json TemplateExpander::Expand(const std::string& key)
{
    const auto found = _templates.find(key);
    if (found == _templates.end())
        throw std::runtime_error("there is no template '" + key + "' to use");
    if (std::ranges::find(_open, key) != _open.end())
        throw std::runtime_error("'" + key + "' comes to use itself");
    _open.push_back(key);
    Json expanded = ExpandObject(found->second);
    _open.pop_back();
    return expanded;
}

Json TemplateExpander::ExpandObject(const Json& object)
{
    if (!object.is_object())
        return object;
    Json changes = object;
    if (const auto children = changes.find("children"); children != changes.end() && children->is_object())
        for (auto& [name, child] : children->items())
            child = ExpandObject(child);

    const auto use = changes.find("use");
    if (use == changes.end())
        return changes;
    Json result = Expand(use->get<std::string>());
    changes.erase("use");
    result.merge_patch(changes);
    // Paths from a template's root begin here; an animation has none.
    if (!result.contains("clips"))
        result["root"] = true;
    return result;
}

} // namespace tools
