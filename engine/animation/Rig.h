#pragma once

#include "engine/Object.h"
#include "engine/animation/Animation.h"

#include <vector>

namespace engine {

// The parts of an object that an animation changes. A step goes: Begin, Lay each clip on the ones before,
// Show. What no clip changes any more goes back to the value that it had at first; then it is left alone.
class Rig {
public:
    // The values that the parts have now are those of the beginning. Parts that are missing are logged. Paths
    // begin at the owner's object.
    void Bind(const Animation& animation, Component& owner);
    const Animation& animation() const { return *_animation; }

    // From what is seen now to what the clips say, within that time.
    void StartMix(float duration);
    bool IsMixing() const { return _mixed < _mixDuration; }

    void Begin(float delta);
    void Lay(const Animation::Clip& clip, float time);
    void Show();
    // All parts are as they were at first, at once.
    void Restore();

    // Colours all parts below the object that are there when it is first asked, on top of their own tints.
    void CollectTinted(Object& object, const Component* owner);
    void SetTint(const Color& tint);

    void CallMethod(int method) const;

private:
    enum class Tinting { None, Color, Alpha };
    struct Part {
        int Axis = -1;
        const Property* property = nullptr;
        void* Target = nullptr;
        // Of what the target belongs to. None where the part is missing.
        Handle<Object> object;
        Tinting tinting = Tinting::None;
        // It switches, so that nothing lies between two values.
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
