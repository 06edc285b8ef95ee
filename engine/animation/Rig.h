#pragma once

#include "engine/animation/Animation.h"
#include "engine/scene/Object.h"

#include <vector>

namespace engine {

// Puts the parts of an object into the pose of the playing clips. In each step call Begin(), then Lay() for
// each clip from the lowest track to the highest, then Show(). A part that no clip changes any more goes back
// to its first value.
class Rig {
public:
    // Remembers the present values of the parts as their first values. Parts that are missing are logged.
    // Paths begin at the owner's object.
    void Bind(const Animation& animation, Component& owner);
    const Animation& animation() const { return *_animation; }

    // Blends from the present pose to that of the clips within the time.
    void StartMix(float duration);
    bool IsMixing() const { return _mixed < _mixDuration; }

    void Begin(float delta);
    void Lay(const Animation::Clip& clip, float time);
    void Show();
    // Puts all parts back to their first values immediately.
    void Restore();

    // Remembers the parts of the object and their tints, which SetTint() multiplies. Parts that are added
    // later keep their colour.
    void CollectTinted(Object& object, const Component* owner);
    void SetTint(const Color& tint);

    void CallMethod(int method) const;

private:
    enum class Tinting { None, Color, Alpha };
    struct Part {
        int Axis = -1;
        const Property* property = nullptr;
        void* Target = nullptr;
        // The object that the target belongs to. Empty if the part is missing.
        Handle<Object> object;
        Tinting tinting = Tinting::None;
        // The value switches instead of being blended.
        bool IsStepped = false;
        Animation::Value First, Now, Before;
        bool IsLaid = false;
        bool IsShown = false;
    };
    struct Method {
        Handle<Component> component;
        const ComponentClass::Method* method = nullptr;
    };
    struct Tinted {
        Handle<Object> object;
        const Property* property;
        void* Target;
        Vec4 First;
    };

    Part BindPart(const Animation::Channel& channel, Component& owner) const;
    Method BindMethod(const Animation::Method& method, Component& owner) const;
    static Animation::Value Read(const Part& part);
    void Write(const Part& part, const Animation::Value& value) const;

    const Animation* _animation = nullptr;
    std::vector<Part> _parts;
    std::vector<Method> _methods;
    std::vector<Tinted> _tinted;
    Color _tint;
    float _mixed = 0, _mixDuration = 0;
};

} // namespace engine
