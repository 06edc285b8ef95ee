/*
 * Compares the animations that a template's components refer to with the parts the template has.
 * Run() goes through the fields of all components twice: first to gather the animations and check
 * their targets, then to see whether awaited events are raised by one of those gathered. Nodes and
 * components are indices into the template's lists. Faults are collected as text, so that one run
 * reports them all.
 */
#include "engine/animation/AnimationCheck.h"

#include "engine/Template.h"
#include "engine/animation/Animation.h"

#include <algorithm>
#include <fmt/format.h>

namespace engine {

namespace {

// Serves for one run, since Run() moves the faults out. The template must outlive it, as only a
// reference is kept.
class Check {
public:
    explicit Check(const Template& checked) : _template(checked) {}

    std::vector<std::string> Run()
    {
        ForEachField([&](int node, std::size_t part, const FieldNeed& need, const FieldValue& value) {
            // The tag shows that the asset is an Animation, which the cast below relies on. A
            // field without an asset is passed over.
            if (need.Type == TagOf<Animation>() && value.Asset != nullptr) {
                _animations.push_back(static_cast<const Animation*>(value.Asset));
                CheckParts(*_animations.back(), node, part);
            }
        });
        // Needs the whole first pass: the component that awaits an event may come before the one
        // with the animation. A clip of any animation in the template will do.
        ForEachField([&](int node, std::size_t part, const FieldNeed& need, const FieldValue&) {
            const bool isMissing =
                need.Kind == FieldKind::Event && std::ranges::none_of(_animations, [&](const Animation* it) {
                    return it->RaisesEvent(need.Name);
                });
            if (isMissing)
                _faults.push_back(fmt::format("{}.{}: it awaits '{}', which no clip raises", PlaceOf(node),
                                              _template.Parts()[part].Type->Name(), need.Name));
        });
        return std::move(_faults);
    }

private:
    template <class Visit> void ForEachField(Visit visit) const
    {
        for (std::size_t i = 0; i < _template.Nodes().size(); ++i)
            ForEachPart(static_cast<int>(i), [&](std::size_t part) {
                // The needs of the class and the values of the component go by the same index.
                const std::vector<FieldNeed>& needs = _template.Parts()[part].Type->Fields();
                for (std::size_t field = 0; field < needs.size(); ++field)
                    visit(static_cast<int>(i), part, needs[field], _template.Parts()[part].Fields[field]);
            });
    }

    template <class Visit> void ForEachPart(int node, Visit visit) const
    {
        const Template::Node& parts = _template.Nodes()[static_cast<std::size_t>(node)];
        for (std::size_t part = parts.FirstPart; part < parts.EndOfParts; ++part)
            visit(part);
    }

    void CheckParts(const Animation& animation, int from, std::size_t owner)
    {
        const auto expect = [&](const std::string& path, const std::string& name, auto isOffered) {
            const int node = FindNode(from, path);
            bool isThere = false;
            if (node >= 0)
                ForEachPart(node, [&](std::size_t part) {
                    // The component that holds the animation doesn't count as its target; one
                    // other that offers the name is enough.
                    isThere = isThere || (part != owner && isOffered(*_template.Parts()[part].Type));
                });
            if (!isThere)
                _faults.push_back(fmt::format("{}: there is no '{}:{}' for the animation '{}'", PlaceOf(from),
                                              path, name, animation.Name()));
        };
        for (const Animation::Channel& channel : animation.Channels())
            expect(channel.Path, channel.Property, [&](const ComponentClass& type) {
                return Property::OfObject(channel.Property) != nullptr ||
                       Property::Of(type, channel.Property) != nullptr;
            });
        for (const Animation::Method& method : animation.Methods())
            expect(method.Path, method.Name,
                   [&](const ComponentClass& type) { return type.FindMethod(method.Name) != nullptr; });
    }

    // Follows a path like "../lid" from a node: ".." leads to the parent, a name to the first
    // child that has it. An empty path is the node itself. The result is negative where a child is
    // missing or the path leaves the root.
    int FindNode(int from, std::string_view path) const
    {
        const auto& nodes = _template.Nodes();
        int node = from;
        while (!path.empty() && node >= 0) {
            const std::string_view step = path.substr(0, path.find('/'));
            // "a/b" becomes "b", and "b" becomes empty: the cut counts the slash too, and min()
            // keeps it within the text.
            path.remove_prefix(std::min(path.size(), step.size() + 1));
            const auto child = std::ranges::find_if(
                nodes, [&](const Template::Node& it) { return it.Parent == node && it.Name == step; });
            if (step == "..")
                node = nodes[static_cast<std::size_t>(node)].Parent;
            else
                node = child == nodes.end() ? -1 : static_cast<int>(child - nodes.begin());
        }
        return node;
    }

    // Calls itself for the parent first, so that the place reads from the root down; the root goes
    // by the template's name.
    std::string PlaceOf(int node) const
    {
        const Template::Node& it = _template.Nodes()[static_cast<std::size_t>(node)];
        return it.Parent < 0 ? _template.Name() : PlaceOf(it.Parent) + "/" + it.Name;
    }

    const Template& _template;
    std::vector<const Animation*> _animations;
    std::vector<std::string> _faults;
};

} // namespace

std::vector<std::string> FindAnimationFaults(const Template& checked)
{
    return Check(checked).Run();
}

} // namespace engine
