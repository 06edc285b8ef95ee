/*
 * Resolves templates that build on others: an object with "use" becomes a copy of the named
 * template with the object's other keys laid on it. Expand and ExpandObject call each other along
 * the chain of uses, and _open holds the names still in progress, so a circle ends in an error.
 * Change lays the differences on and goes into children by name, where a leading '+' marks a new
 * child. Mistakes are thrown as std::runtime_error.
 */
#include "tools/pack/Templates.h"

#include <algorithm>
#include <stdexcept>

namespace tools {

namespace {

constexpr char NewMark = '+';

[[noreturn]] void Fail(const std::string& place, const std::string& what)
{
    throw std::runtime_error((place.empty() ? "" : place + ": ") + what);
}

void Change(Json& object, const Json& changes, const std::string& place);

void ChangeChildren(Json& children, const Json& changes, const std::string& place)
{
    // Where there are none yet, nobody could mean another one.
    const bool isFree = children.empty();
    // isFree is settled before the loop, so the first child added to an empty object doesn't make
    // the next one need a '+'. With an old child "icon", "+badge" adds one, "badge" fails and
    // "icon" is changed.
    for (const auto& [key, change] : changes.items()) {
        const bool isNew = key.starts_with(NewMark);
        const std::string name = isNew ? key.substr(1) : key;
        const auto found = children.find(name);
        if (isNew && found != children.end())
            Fail(place, "there is a child '" + name + "' already");
        if (isNew || (isFree && !change.is_null()))
            children[name] = change;
        else if (found == children.end())
            Fail(place, "there is no child '" + name + "' to be changed; a new one would be '+" + name + "'");
        else if (change.is_null())
            children.erase(name);
        else if (change.contains("root"))
            *found = change;
        else
            Change(*found, change, place + (place.empty() ? "" : "/") + name);
    }
}

void Change(Json& object, const Json& changes, const std::string& place)
{
    for (const auto& [key, change] : changes.items())
        if (key == "children") {
            // object[key] adds a null where there are no children yet. The next line makes it an
            // empty object, so even an empty change leaves an object there.
            Json& children = object[key];
            ChangeChildren(children.is_null() ? children = Json::object() : children, change, place);
        } else if (change.is_null() && !object.contains(key)) {
            Fail(place, "there is no '" + key + "' to be taken away");
        } else {
            // A merge patch goes into nested objects: {"x": 5} laid on {"x": 1, "y": 2} keeps y.
            // Null removes a key, and arrays are replaced as a whole.
            object.merge_patch({
                {key, change}
            });
        }
}

// Only what is laid on others has new children among old ones.
void RefuseMarks(const Json& object, const std::string& place)
{
    const auto children = object.find("children");
    if (children == object.end())
        return;
    for (const auto& [name, child] : children->items()) {
        if (name.starts_with(NewMark))
            Fail(place, "all children are new here, '" + name + "' needs no '+'");
        RefuseMarks(child, place + (place.empty() ? "" : "/") + name);
    }
}

} // namespace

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
    // Change has used up the marks it met by now, so one that is left stands where there was
    // nothing to add to.
    RefuseMarks(expanded, {});
    return expanded;
}

Json TemplateExpander::ExpandObject(const Json& object)
{
    // A null that takes a child away passes through here unchanged.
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
    Change(result, changes, {});
    // Paths from a template's root begin here; an animation has none.
    if (!result.contains("clips"))
        result["root"] = true;
    return result;
}

} // namespace tools
