/*
 * Turns a template's JSON into flat lists of nodes and parts, and makes objects from them. Reader
 * goes over the content twice: ReadNode() numbers all nodes and parts depth-first, then
 * ReadFields() reads the values, in which a reference within the template is such a number. Copy
 * keeps the same numbering, so part 5 of the template is part 5 of the copy. It reserves all
 * memory, constructs the parts while their fields fetch values through Next(), and links the
 * objects in Assemble(). Make(), Inspect() and Open() differ in the container and in what runs
 * around these steps.
 */
#include "engine/scene/Template.h"

#include "engine/scene/FieldReader.h"
#include "engine/scene/Transform.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace engine {

using Json = nlohmann::ordered_json;

// Checks the content against the fields of its classes and stores the values in the order of those fields.
class Template::Reader : FieldReader {
public:
    Reader(Template& result, AssetSource& assets) : FieldReader(assets), _result(result) {}

    void Read(const Json& content)
    {
        ReadNode(_result._name, content, -1);
        // References go by number, which all parts have now.
        for (const Later& later : _later)
            ReadFields(later);
    }

private:
    // A part whose fields still have to be read. Content points into the JSON, which therefore has
    // to stay in place until Read() is done.
    struct Later {
        std::size_t Part;
        int Node;
        const Json* Content;
        std::string Where;
    };

    void ReadNode(const std::string& name, const Json& json, int parent)
    {
        const std::string where = parent < 0 ? name : _paths[static_cast<std::size_t>(parent)] + "/" + name;
        if (!json.is_object())
            Fail(where, "an object is written as {...}");

        // The node's place in _paths, _roots and _nodes alike, as each of them gets one entry per
        // node. A parent has a lower index than its children.
        const int index = static_cast<int>(_result._nodes.size());
        _paths.push_back(where);
        // The packer marks where another template was taken over.
        _roots.push_back(parent < 0 || json.contains("root") ? index
                                                             : _roots[static_cast<std::size_t>(parent)]);
        // FirstPart and EndOfParts bound the node's own parts, the end excluded. With 4 parts so
        // far and 3 on this node they become 4 and 7.
        _result._nodes.push_back({.Name = name,
                                  .Parent = parent,
                                  .IsActive = json.value("active", true),
                                  .Layer = ReadLayer(json, parent, where),
                                  .FirstPart = _result._parts.size()});
        AddMissingTransform(json, index, where);
        for (const auto& [key, value] : json.items()) {
            if (key == "active" || key == "layer" || key == "children" || key == "root")
                continue;
            if (value.is_array())
                for (const Json& one : value)
                    AddPart(key, one, index, where);
            else
                AddPart(key, value, index, where);
        }
        // Has to be set before the children are read, since their parts go into the same list
        // right behind these.
        _result._nodes[static_cast<std::size_t>(index)].EndOfParts = _result._parts.size();

        if (const auto children = json.find("children"); children != json.end())
            for (const auto& [childName, child] : children->items())
                ReadNode(childName, child, index);
    }

    // Adds a missing transform: of the type that a component needs, else like the parent's.
    void AddMissingTransform(const Json& json, int node, const std::string& where)
    {
        const int parent = _result._nodes[static_cast<std::size_t>(node)].Parent;
        const ComponentClass* written = nullptr;
        const ComponentClass* needed =
            parent < 0 ? ComponentClass::Find(TagOf<Transform>()) : _result._parts[TransformOf(parent)].Type;
        std::string needing;
        for (const auto& [key, value] : json.items()) {
            const ComponentClass* type = ComponentClass::Find(key);
            if (type == nullptr)
                continue;
            if (type->Is(TagOf<Transform>())) {
                written = type;
            } else if (type->TransformTag() != TagOf<Transform>()) {
                needed = ComponentClass::Find(type->TransformTag());
                needing = key;
            }
        }
        // Static, because AddPart() keeps the address of the content until the second pass.
        static const Json none = Json::object();
        // A written transform has to be exactly the needed type, but only if a component asks for
        // one. Without such a component it may differ from the parent's.
        if (written == nullptr)
            AddPart(std::string(needed->Name()), none, node, where);
        else if (!needing.empty() && written != needed)
            Fail(where, needing + " needs a " + std::string(needed->Name()));
    }

    std::size_t TransformOf(int node) const
    {
        std::size_t part = _result._nodes[static_cast<std::size_t>(node)].FirstPart;
        while (!_result._parts[part].Type->Is(TagOf<Transform>()))
            ++part;
        return part;
    }

    ObjectLayer ReadLayer(const Json& json, int parent, const std::string& where) const
    {
        if (!json.contains("layer"))
            return parent < 0 ? ObjectLayer::Default : _result._nodes[static_cast<std::size_t>(parent)].Layer;
        const std::string layer = json.value("layer", "");
        if (layer != "Default" && layer != "UI")
            Fail(where, "the layer '" + layer + "' is neither Default nor UI");
        return layer == "UI" ? ObjectLayer::UI : ObjectLayer::Default;
    }

    void AddPart(const std::string& typeName, const Json& content, int node, const std::string& where)
    {
        const ComponentClass* type = ComponentClass::Find(typeName);
        if (type == nullptr)
            Fail(where, "there is no component '" + typeName + "'");
        _later.push_back({.Part = _result._parts.size(),
                          .Node = node,
                          .Content = &content,
                          .Where = where + "." + typeName});
        _result._parts.push_back({.Type = type});
    }

    void ReadFields(const Later& later)
    {
        Part& part = _result._parts[later.Part];
        part.Fields = ReadRecord(*later.Content, part.Type->Fields(), later.Node, later.Where);
    }

    // Returns one value per entry of `needs`, in that order, whatever the order in the JSON. With
    // optional A and required B, content that only writes B gives values[0] with IsGiven false and
    // B in values[1]. Copy::Next() relies on this.
    std::vector<FieldValue> ReadRecord(const Json& json, const std::vector<FieldNeed>& needs, int node,
                                       const std::string& where)
    {
        if (!json.is_object())
            Fail(where, "fields are written as {...}");
        for (const auto& [key, value] : json.items())
            if (std::ranges::find(needs, key, &FieldNeed::Name) == needs.end())
                Fail(where, "there is no field '" + key + "'");

        std::vector<FieldValue> values(needs.size());
        for (std::size_t i = 0; i < needs.size(); ++i) {
            const auto found = json.find(needs[i].Name);
            if (found != json.end())
                values[i] = ReadValue(*found, needs[i], node, where + "." + needs[i].Name);
            else if (!needs[i].IsOptional)
                Fail(where, "'" + needs[i].Name + "' is missing");
        }
        return values;
    }

    FieldValue ReadValue(const Json& json, const FieldNeed& need, int node, const std::string& where)
    {
        FieldValue value{.IsGiven = true};
        if (need.IsList) {
            if (!json.is_array())
                Fail(where, "a list is written as [...]");
            // The same need without the list flag, so that the recursion reads each element as a
            // single value. An empty array gives a value that is given but has no Parts.
            FieldNeed element = need;
            element.IsList = false;
            for (std::size_t i = 0; i < json.size(); ++i)
                value.Parts.push_back(
                    ReadValue(json[i], element, node, where + "[" + std::to_string(i) + "]"));
            return value;
        }

        switch (need.Kind) {
        case FieldKind::Reference:
            ReadReference(ReadText(json, where), need, node, where, value);
            return value;
        case FieldKind::Record:
            value.Parts = ReadRecord(json, need.Members, node, where);
            return value;
        case FieldKind::Method:
            ReadMethod(ReadText(json, where), node, where, value);
            return value;
        case FieldKind::Event:
            Fail(where, "an awaited event is not written down: the animation's clips raise it");
        default:
            return FieldReader::Read(json, need, where);
        }
    }

    void ReadReference(const std::string& text, const FieldNeed& need, int node, const std::string& where,
                       FieldValue& value)
    {
        if (need.Type == TagOf<Object>()) {
            // Node 0 becomes -1 and node 3 becomes -4, so objects take the negative numbers and
            // parts those from 0 on. Copy::Refer() turns this back.
            value.Integer = -1 - FindNode(text, node, where);
            return;
        }
        if (ComponentClass::IsReferredTo(need.Type)) {
            value.Integer = FindPart(FindNode(text, node, where), need.Type);
            if (value.Integer < 0)
                Fail(where, "'" + text + "' has no " + std::string(need.TypeName));
            return;
        }
        value.Asset = FindAsset(text, need, where);
    }

    // "..:Close" is split at the first colon into the path ".." and the method "Close". An empty
    // path, as in ":Close", means the node itself. If several components have the method, the
    // first one gets it.
    void ReadMethod(const std::string& text, int node, const std::string& where, FieldValue& value)
    {
        const std::size_t colon = text.find(':');
        Expect(colon != std::string::npos, where, "a path and a method, like \"..:Close\"");
        const Node& target =
            _result._nodes[static_cast<std::size_t>(FindNode(text.substr(0, colon), node, where))];
        for (std::size_t i = target.FirstPart; i < target.EndOfParts; ++i)
            if (const auto* method = _result._parts[i].Type->FindMethod(text.substr(colon + 1))) {
                value.Integer = static_cast<int>(i);
                value.Method = method;
                return;
            }
        Fail(where, "no component there has the method '" + text.substr(colon + 1) + "'");
    }

    // Walks the path one step at a time. "../Lid" first goes to the parent, then to that one's
    // child Lid. A leading '/' starts at the node's root instead, and an empty path stays where it
    // is. Going above the topmost node gives -1 and fails like an unknown name.
    int FindNode(std::string_view path, int from, const std::string& where) const
    {
        int node = from;
        if (path.starts_with('/')) {
            node = _roots[static_cast<std::size_t>(from)];
            path.remove_prefix(1);
        }
        while (!path.empty()) {
            const std::string_view step = path.substr(0, path.find('/'));
            // Also drops the '/' behind the step. For a last step "Lid" there is none: min(3, 4)
            // keeps the removal within the text.
            path.remove_prefix(std::min(path.size(), step.size() + 1));
            node =
                step == ".." ? _result._nodes[static_cast<std::size_t>(node)].Parent : FindChild(node, step);
            if (node < 0)
                Fail(where, "there is no '" + std::string(step) + "' on that path");
        }
        return node;
    }

    int FindChild(int parent, std::string_view name) const
    {
        for (std::size_t i = 0; i < _result._nodes.size(); ++i)
            if (_result._nodes[i].Parent == parent && _result._nodes[i].Name == name)
                return static_cast<int>(i);
        return -1;
    }

    int FindPart(int node, TypeTag type) const
    {
        const Node& target = _result._nodes[static_cast<std::size_t>(node)];
        for (std::size_t i = target.FirstPart; i < target.EndOfParts; ++i)
            if (_result._parts[i].Type->Is(type))
                return static_cast<int>(i);
        return -1;
    }

    Template& _result;
    // By node.
    std::vector<std::string> _paths;
    // For each node, where a leading '/' leads: the nearest node at or above it that has a "root"
    // key, else node 0.
    std::vector<int> _roots;
    std::vector<Later> _later;
};

// Makes one copy, in steps: first the places of all parts, so that they can refer to each other, then the
// parts.
class Template::Copy final : public FieldSource {
public:
    // Objects and parts are added in the template's order, so one index serves both. All memory is
    // reserved before any constructor runs, which gives each reference an address to point to.
    Copy(const Template& source, Container& container) : _source(source)
    {
        _objects.reserve(source._nodes.size());
        _parts.reserve(source._parts.size());
        for (const Node& node : source._nodes) {
            Object& object = *_objects.emplace_back(&Object::Allocate(container, node.Name));
            for (std::size_t i = node.FirstPart; i < node.EndOfParts; ++i)
                _parts.push_back(object.Reserve(*source._parts[i].Type));
        }
        _isMade.resize(_parts.size());
    }

    ~Copy()
    {
        if (_isWhole)
            return;
        // The construction of a part failed.
        for (std::size_t node = 0; node < _objects.size(); ++node) {
            // Discard() destroys the parts that are still listed, so those that were never
            // constructed have to be taken off first.
            for (std::size_t i = _source._nodes[node].FirstPart; i < _source._nodes[node].EndOfParts; ++i)
                if (!_isMade[i])
                    _objects[node]->GiveUp(_parts[i], *_source._parts[i].Type);
            _objects[node]->Discard();
        }
    }

    Object& Root() const { return *_objects.front(); }

    template <class Wanted> void Construct(Wanted isWanted)
    {
        for (std::size_t node = 0; node < _objects.size(); ++node)
            for (std::size_t i = _source._nodes[node].FirstPart; i < _source._nodes[node].EndOfParts; ++i) {
                if (_isMade[i] || !isWanted(*_source._parts[i].Type))
                    continue;
                // Set before the attempt because Object::Construct() itself gives up a part that
                // throws. If part 1 of parts 0 to 2 throws, ~Copy() gives up only part 2, and
                // Discard() destroys part 0.
                _isMade[i] = true;
                _inside = {
                    {&_source._parts[i].Fields, &_source._parts[i].Type->Fields()}
                };
                _objects[node]->Construct(_parts[i], *_source._parts[i].Type, *this);
            }
    }

    void Assemble(Transform* parent)
    {
        // From here on the objects form a tree, so ~Copy() must no longer free them one by one.
        _isWhole = true;
        for (std::size_t i = 0; i < _objects.size(); ++i) {
            const Node& node = _source._nodes[i];
            Transform* above =
                node.Parent < 0 ? parent : &_objects[static_cast<std::size_t>(node.Parent)]->transform();
            _objects[i]->transform().SetParent(above, Placement::KeepLocal);
            _objects[i]->SetInitialState(node.IsActive, node.Layer);
        }
    }

    std::vector<Installer*> Installers() const
    {
        std::vector<Installer*> installers;
        for (std::size_t i = 0; i < _parts.size(); ++i)
            if (void* installer = _source._parts[i].Type->Cast(_parts[i], TagOf<Installer>()))
                installers.push_back(static_cast<Installer*>(installer));
        return installers;
    }

    // Hands out the values strictly in order of declaration. The name check stops a class whose
    // fields ask in another order than they are described, before a value lands in the wrong
    // field.
    const FieldValue* Next(const char* name, Describe) override
    {
        Inside& inside = _inside.back();
        if (inside.Next == inside.Needs->size() || (*inside.Needs)[inside.Next].Name != name)
            throw std::logic_error("the field '" + std::string(name) + "' is asked for out of turn");
        return &(*inside.Values)[inside.Next++];
    }

    // The part may not be constructed yet, so a constructor may store this pointer but not use
    // what it points to. Integer -4 gives object 3, and 4 gives part 4, cast to the asked type.
    void* Refer(const FieldValue& value, TypeTag type) override
    {
        if (value.Asset != nullptr)
            return value.Asset;
        if (value.Integer < 0)
            return _objects[static_cast<std::size_t>(-1 - value.Integer)];
        const auto part = static_cast<std::size_t>(value.Integer);
        return _source._parts[part].Type->Cast(_parts[part], type);
    }

    void Enter(const FieldValue* record) override
    {
        // The record, or the list that it belongs to, was asked for last.
        const Inside& outside = _inside.back();
        // Next already stands behind that field, hence the -1. List elements share the Members of
        // their list's entry. The new entry is built before the vector can move, so `outside` is
        // still valid when it is read.
        _inside.push_back({&record->Parts, &(*outside.Needs)[outside.Next - 1].Members});
    }
    void Leave() override { _inside.pop_back(); }

private:
    // The values of a component or record, and how its class declares them.
    struct Inside {
        const std::vector<FieldValue>* Values;
        const std::vector<FieldNeed>* Needs;
        std::size_t Next = 0;
    };

    const Template& _source;
    std::vector<Object*> _objects;
    std::vector<void*> _parts;
    std::vector<bool> _isMade;
    bool _isWhole = false;
    std::vector<Inside> _inside;
};

Template::Template(std::string name, const Json& content, AssetSource& assets) : _name(std::move(name))
{
    Reader(*this, assets).Read(content);
}

Template::~Template() = default;

Object& Template::Make(Container& container, Transform* parent) const
{
    Copy copy(*this, container);
    copy.Construct([](const ComponentClass&) { return true; });
    copy.Assemble(parent);
    // The hooks wait until the tree is linked, so that they find parents, children and references
    // complete.
    copy.Root().Awake();
    return copy.Root();
}

void Template::Inspect(const std::function<void(Object& copy)>& look) const
{
    Container nobody("nobody");
    nobody.GiveNoCollaborators();
    Copy copy(*this, nobody);
    copy.Construct([](const ComponentClass&) { return true; });
    copy.Assemble(nullptr);
    // No hook may run, not even those of the end.
    struct Discarded {
        Object& Root;
        // Runs also if `look` throws, and before `nobody` ends, being declared after it.
        // Object::End() would call the OnDestroy hooks, DiscardTree() doesn't.
        ~Discarded() { Root.DiscardTree(); }
    } discarded{copy.Root()};
    look(discarded.Root);
}

Object& Template::Open(Container& container, Transform* parent) const
{
    Copy copy(*this, container);
    // Installers come first, so that what they install is in the container when the other
    // constructors run. The second Construct() passes over them, as they are marked as made.
    copy.Construct([](const ComponentClass& type) { return type.Is(TagOf<Installer>()); });
    for (Installer* installer : copy.Installers())
        installer->Install(container);
    copy.Construct([](const ComponentClass&) { return true; });
    copy.Assemble(parent);
    container.Open([&] { copy.Root().Awake(); });
    return copy.Root();
}

} // namespace engine
