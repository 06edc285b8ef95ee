#pragma once

#include "engine/scene/Object.h"

#include <nlohmann/json_fwd.hpp>

#include <string>

namespace engine {

// Finds the pictures, sounds and other assets that templates name.
class AssetSource {
public:
    // Null where there is no such asset of that type.
    virtual void* FindAsset(TypeTag type, std::string_view key) = 0;

protected:
    ~AssetSource() = default;
};

// Binds the services of a container that a template opens, like that of a scene:
//
//     class MetaSceneInstaller : public Installer {
//         void Install(Container& container) override
//         {
//             container.Add<MetaSceneController>();
//             container.AddExisting(_screen);
//         }
//         MetaScreen& _screen = field("screen");
//     };
//
// Other components of the template can be bound here but not used, since they aren't made yet.
class Installer : public Component {
public:
    virtual void Install(Container& container) = 0;
};

// A tree of objects with their components, from which copies are made. In content it is written so:
//
//     {
//         "RectTransform": {"size": [300, 90]},
//         "Image": {"sprite": "button_green", "mode": "Sliced"},
//         "PlayButton": {"title": "title", "shine": "title/shine"},
//         "children": {
//             "title": {"Label": {"text": "Play"}, "children": {"shine": {"active": false}}},
//             "badge": {"use": "badge", "Label": {"text": "3"}}
//         }
//     }
//
// Components stand under the name of their class, several of one class as a list. All other keys are
// "active", "layer" ("Default" or "UI"), "children" and "use". An object without a transform gets the kind
// that its components need, else that of its parent.
//
// A reference names an object by its path from the component's own object: "" is the object itself, "/" the
// template's root and ".." the parent. It means the object's first component of the field's type. A method is
// written "path:Method".
//
// "use" takes over another template and lays what stands beside it on top. In there "/" is still the root of
// the other template. The packer resolves this; engine/scene/TemplateExpander.h says how.
class Template {
public:
    // Throws an error that names the place if the content is wrong. The assets that the content names must
    // outlive the template.
    Template(std::string name, const nlohmann::ordered_json& content, AssetSource& assets);
    ~Template();
    Template(const Template&) = delete;
    Template& operator=(const Template&) = delete;

    const std::string& Name() const { return _name; }

    // Makes a copy, as the last child of the parent. It keeps the template's local pose.
    Object& Make(Container& container, Transform* parent = nullptr) const;
    // Makes a copy and returns its first component that is a T.
    template <class T> T& Make(Container& container, Transform* parent = nullptr) const
    {
        Object& object = Make(container, parent);
        if (T* found = object.FindBelow<T>(true))
            return *found;
        throw std::logic_error("The template '" + _name + "' has no " + std::string(NameOf<T>()) + ".");
    }

    // Fills an empty container and opens it: the template's installers bind the services, then services and
    // components are made and get each other.
    Object& Open(Container& container, Transform* parent = nullptr) const;

    // Calls back with a copy whose fields are filled but which has no collaborators and never awakes. For the
    // packer, which looks at all templates without the game around them.
    void Inspect(const std::function<void(Object& copy)>& look) const;

    // The template as flat lists: a node for each object, a part for each component. Parents come before
    // their children.
    struct Part {
        const ComponentClass* Type;
        // In the order of the class's fields.
        std::vector<FieldValue> Fields;
    };
    struct Node {
        std::string Name;
        int Parent;
        bool IsActive;
        ObjectLayer Layer;
        std::size_t FirstPart, EndOfParts;
    };
    const std::vector<Node>& Nodes() const { return _nodes; }
    const std::vector<Part>& Parts() const { return _parts; }

private:
    class Reader;
    class Copy;

    std::string _name;
    std::vector<Node> _nodes;
    std::vector<Part> _parts;
};

} // namespace engine
