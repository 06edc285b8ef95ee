#pragma once

#include "engine/Object.h"

#include <nlohmann/json_fwd.hpp>

#include <string>

namespace engine {

// Where templates find the assets that they name.
class AssetSource {
public:
    // Null where there is none of that type.
    virtual void* FindAsset(TypeTag type, std::string_view key) = 0;

protected:
    ~AssetSource() = default;
};

// Binds the services of a container that is made from a template. Its fields are filled before; other
// components of the template can already be bound, but not used.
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
// Components stand under the name of their class, several of one class as a list. Where no transform is
// written down, the object gets the kind that its components need, else that of its parent. A reference names
// an object by its path from the component's own: "" is that itself, "/" the template's root, ".." the
// parent; it means the object's first component of the field's type. A method is "path:Method". With "use"
// another template is taken over, which keeps its own root, and the rest laid on it; the packer does that.
class Template {
public:
    // Throws what is wrong with it, with the place. Assets that it refers to must outlive it.
    Template(std::string name, const nlohmann::ordered_json& content, AssetSource& assets);
    ~Template();
    Template(const Template&) = delete;
    Template& operator=(const Template&) = delete;

    const std::string& Name() const { return _name; }

    // A copy, awake, as the last child of the parent. It keeps the template's local pose.
    Object& Make(Container& container, Transform* parent = nullptr) const;
    // The first T of the copy.
    template <class T> T& Make(Container& container, Transform* parent = nullptr) const
    {
        Object& object = Make(container, parent);
        if (T* found = object.FindBelow<T>(true))
            return *found;
        throw std::logic_error("The template '" + _name + "' has no " + std::string(NameOf<T>()) + ".");
    }

    // Fills a container that is still empty: its installers bind the services, and services and components
    // get each other. The container is open then, and goes with all its objects when it is closed.
    Object& Open(Container& container, Transform* parent = nullptr) const;

    // What its copies are made of, for the packer, which checks it. A child comes after its parent.
    struct Part {
        const ComponentClass* Type;
        // In the order in which the class asks for them.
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
