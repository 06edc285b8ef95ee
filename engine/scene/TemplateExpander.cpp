/*
 * Resolves "use" in templates, so that a plain tree is left. Expand() looks a template up and
 * ExpandObject() walks it, children first; on a "use" it calls Expand() for the other template and
 * has Change() and ChangeChildren() lay the own content on the result. Misfits are gathered in
 * _faults and thrown together at the end of an Expand(), while _open holds the chain of templates
 * being expanded.
 */
#include "engine/scene/TemplateExpander.h"

#include <algorithm>
#include <stdexcept>

namespace engine {

namespace {

constexpr char NewMark = '+';

} // namespace

void TemplateExpander::Refuse(const std::string& where, const std::string& what)
{
    _faults += (_faults.empty() ? "" : "; ") + where + ": " + what;
}

// A change that holds "root" is itself an expanded "use", so it replaces the old child whole
// instead of being merged into it.
void TemplateExpander::ChangeChildren(Json& children, const Json& changes, const std::string& where)
{
    // Without existing children a new one can't be a misspelt name, so it needs no "+".
    const bool isFree = children.empty();
    for (const auto& [key, change] : changes.items()) {
        const bool isNew = key.starts_with(NewMark);
        const std::string name = isNew ? key.substr(1) : key;
        const auto found = children.find(name);
        if (isNew && found != children.end())
            Refuse(where, "there is a child '" + name + "' already");
        if (isNew || (isFree && !change.is_null()))
            children[name] = change;
        else if (found == children.end())
            Refuse(where,
                   "there is no child '" + name + "' to be changed; a new one would be '+" + name + "'");
        else if (change.is_null())
            children.erase(name);
        else if (change.contains("root"))
            *found = change;
        else
            Change(*found, change, where + "/" + name);
    }
}

void TemplateExpander::Change(Json& object, const Json& changes, const std::string& where)
{
    for (const auto& [key, change] : changes.items())
        if (key == "children") {
            // Where the object has no children this makes a null entry, which then becomes an
            // empty object, so that plain names pass as new.
            Json& children = object[key];
            ChangeChildren(children.is_null() ? children = Json::object() : children, change, where);
        } else if (change.is_null() && !object.contains(key)) {
            Refuse(where, "there is no '" + key + "' to be taken away");
        } else {
            // Merges field by field: {"text": "3"} on {"text": "1", "size": 20} gives "3" and 20.
            // Lists are replaced whole, and null removes the key.
            object.merge_patch({
                {key, change}
            });
        }
}

// Refuses a "+" that is left after the expansion: it is only allowed beside "use".
void TemplateExpander::RefuseMarks(const Json& object, const std::string& where)
{
    const auto children = object.find("children");
    if (children == object.end())
        return;
    for (const auto& [name, child] : children->items()) {
        if (name.starts_with(NewMark))
            Refuse(where, "all children are new here, '" + name + "' needs no '+'");
        RefuseMarks(child, where + "/" + name);
    }
}

TemplateExpander::Json TemplateExpander::Expand(const std::string& key)
{
    const auto found = _templates.find(key);
    if (found == _templates.end())
        throw std::runtime_error("there is no template '" + key + "' to use");
    // If a uses b and b uses a, _open is [a, b] when a comes up again.
    if (std::ranges::find(_open, key) != _open.end())
        throw std::runtime_error("'" + key + "' comes to use itself");
    _open.push_back(key);
    Json expanded = ExpandObject(found->second, key);
    _open.pop_back();
    RefuseMarks(expanded, key);
    if (!_faults.empty())
        throw std::runtime_error(std::exchange(_faults, {}));
    return expanded;
}

TemplateExpander::Json TemplateExpander::ExpandObject(const Json& object, const std::string& where)
{
    // A null that takes a child away has to reach ChangeChildren() as it is.
    if (!object.is_object())
        return object;
    Json changes = object;
    if (const auto children = changes.find("children"); children != changes.end() && children->is_object())
        for (auto& [name, child] : children->items())
            child = ExpandObject(child, where + "/" + name);

    const auto use = changes.find("use");
    if (use == changes.end())
        return changes;
    Json result = Expand(use->get<std::string>());
    // Otherwise "use" would be merged into the result as a key.
    changes.erase("use");
    Change(result, changes, where);
    // Paths from a template's root begin here; an animation has none.
    if (!result.contains("clips"))
        result["root"] = true;
    return result;
}

} // namespace engine
