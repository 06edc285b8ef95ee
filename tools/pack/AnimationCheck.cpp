/*
 * Checks that the animations of a template fit the nodes and components they are used on, and adds
 * a problem for each mismatch. CheckAnimations makes a Checker, which walks through the fields of
 * all parts twice. The first walk gathers the animations and looks up the targets of their
 * channels and methods; the second compares the events that parts wait for with those the gathered
 * animations raise. Paths are followed from the node whose part holds the animation.
 */
#include "tools/pack/AnimationCheck.h"

#include "engine/animation/Animation.h"

#include <algorithm>

namespace tools {

using engine::Animation;
using engine::ComponentClass;
using engine::FieldKind;
using engine::FieldNeed;
using engine::Template;

namespace {

class Checker {
public:
    Checker(const Template& played, Problems& problems) : _template(played), _problems(problems) {}

    void Check()
    {
        // Has to be complete before any event is looked at, because a part may wait for an event
        // of an animation on a later node. That is why there are two walks.
        std::vector<const Animation*> animations;
        ForEachField(
            [&](int node, const Template::Part&, const FieldNeed& need, const engine::FieldValue& value) {
                if (need.Type != engine::TagOf<Animation>() || value.Asset == nullptr)
                    return;
                // The cast is sound because the field's type was compared with the tag of
                // Animation just above.
                animations.push_back(static_cast<const Animation*>(value.Asset));
                CheckParts(*animations.back(), node);
            });
        ForEachField(
            [&](int node, const Template::Part& part, const FieldNeed& need, const engine::FieldValue&) {
                if (need.Kind != FieldKind::Event)
                    return;
                // "Open:done" means the event "done" of the clip "Open". Without a colon, npos + 1
                // wraps around to 0, so the whole name is the event and the clip stays empty.
                const std::size_t colon = need.Name.find(':');
                const std::string clip = colon != std::string::npos ? need.Name.substr(0, colon) : "";
                const std::string event = need.Name.substr(colon + 1);
                // Also true for an empty list, so without any animation each awaited event is
                // reported.
                if (std::ranges::none_of(animations, [&](const Animation* animation) {
                        return animation->RaisesEvent(event, clip);
                    }))
                    Add(node, std::string(part.Type->Name()) + " waits for '" + event + "', which " +
                                  (clip.empty() ? "no clip raises" : "'" + clip + "' doesn't raise"));
            });
    }

private:
    template <class Visit> void ForEachField(Visit visit) const
    {
        for (std::size_t node = 0; node < _template.Nodes().size(); ++node)
            for (const Template::Part& part : PartsOf(static_cast<int>(node)))
                for (std::size_t i = 0; i < part.Fields.size(); ++i)
                    visit(static_cast<int>(node), part, part.Type->Fields()[i], part.Fields[i]);
    }

    void CheckParts(const Animation& animation, int owner) const
    {
        // A channel fits if a component at its path has the property, or if it moves the object
        // itself and the path leads to a node.
        for (const Animation::Channel& channel : animation.Channels())
            if (!Has(owner, channel.Path,
                     [&](const ComponentClass& type) { return channel.In(type) != nullptr; }) &&
                (channel.InObject() == nullptr || Find(owner, channel.Path) < 0))
                Add(owner, "'" + animation.Name() + "' moves '" + channel.Path + ":" + channel.Property +
                               "', which isn't there");
        // Methods need a component that has them; an existing node isn't enough.
        for (const Animation::Method& method : animation.Methods())
            if (!Has(owner, method.Path,
                     [&](const ComponentClass& type) { return type.FindMethod(method.Name) != nullptr; }))
                Add(owner, "'" + animation.Name() + "' calls '" + method.Path + ":" + method.Name +
                               "', which isn't there");
    }

    template <class Fits> bool Has(int from, std::string_view path, Fits fits) const
    {
        const int node = Find(from, path);
        return node >= 0 && std::ranges::any_of(PartsOf(node),
                                                [&](const Template::Part& part) { return fits(*part.Type); });
    }

    std::span<const Template::Part> PartsOf(int node) const
    {
        // The parts of all nodes lie in one list, and EndOfParts is one past the node's last: from
        // 3 to 5 means parts 3 and 4.
        const Template::Node& facts = _template.Nodes()[static_cast<std::size_t>(node)];
        return std::span(_template.Parts()).subspan(facts.FirstPart, facts.EndOfParts - facts.FirstPart);
    }

    // -1 where the path leads nowhere.
    int Find(int node, std::string_view path) const
    {
        // Goes one step at a time, and an empty path stays at the node itself. Going up from the
        // root gives its negative parent, which ends the loop as a missing child does.
        while (!path.empty() && node >= 0) {
            const std::string_view step = path.substr(0, path.find('/'));
            // Removes the step and its slash. The last step has no slash, so the min keeps the cut
            // within the path: "Lid/Hinge" loses 4 characters, then 5 rather than 6.
            path.remove_prefix(std::min(path.size(), step.size() + 1));
            const std::vector<Template::Node>& nodes = _template.Nodes();
            // Among children of the same name the first one is taken.
            const auto child = std::ranges::find_if(nodes, [&](const Template::Node& other) {
                return other.Parent == node && other.Name == step;
            });
            node = step == ".."           ? nodes[static_cast<std::size_t>(node)].Parent
                   : child != nodes.end() ? static_cast<int>(child - nodes.begin())
                                          : -1;
        }
        return node;
    }

    void Add(int node, const std::string& problem) const
    {
        _problems.Add(PlaceOf(_template, node) + ": " + problem);
    }

    const Template& _template;
    Problems& _problems;
};

} // namespace

std::string PlaceOf(const Template& content, int node)
{
    const Template::Node& facts = content.Nodes()[static_cast<std::size_t>(node)];
    // Climbs to the root and puts the names together on the way back, as in "Chest/Lid/Hinge". The
    // node must exist, so a -1 from Find mustn't be passed in.
    return facts.Parent < 0 ? facts.Name : PlaceOf(content, facts.Parent) + "/" + facts.Name;
}

void CheckAnimations(const Template& played, Problems& problems)
{
    Checker(played, problems).Check();
}

} // namespace tools
