#pragma once

#include <map>
#include <string>
#include <vector>

#include <nlohmann/json.hpp>

namespace engine {

// Lays templates on those that they use:
//     "badge": {"use": "badge", "Label": {"text": "3"}, "children": {"shine": null, "+star": {...}}}
// takes over the template "badge" and changes in it what stands beside "use". `null` takes a component, a
// child or a field away. The "+" marks a new child among those of "badge": without it a misspelt name would
// pass for one. Animations do the same, without children.
class TemplateExpander {
public:
    using Json = nlohmann::ordered_json;

    explicit TemplateExpander(const std::map<std::string, Json>& templates) : _templates(templates) {}

    // Throws if a template is missing or uses itself, or if a change doesn't fit the template that it
    // changes.
    Json Expand(const std::string& key);

private:
    Json ExpandObject(const Json& object, const std::string& where);
    void Change(Json& object, const Json& changes, const std::string& where);
    void ChangeChildren(Json& children, const Json& changes, const std::string& where);
    void RefuseMarks(const Json& object, const std::string& where);
    // Notes a fault. Expand() throws all of them together.
    void Refuse(const std::string& where, const std::string& what);

    const std::map<std::string, Json>& _templates;
    std::vector<std::string> _open;
    std::string _faults;
};

} // namespace engine
