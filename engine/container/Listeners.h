#pragma once

#include "engine/container/Tied.h"

#include <functional>

namespace engine {

// The callbacks for one event, like a button's click. Tell() calls them in the order of Add(); they may add
// and remove callbacks meanwhile. A callback ends with its owner, at the latest when the owner's container is
// closed.
//     _button.Clicked.Add(this, &Popup::Close);
//     _button.Clicked.Add([this, bet] { Choose(bet); });
template <class... Args> class Listeners {
public:
    Listeners() = default;
    Listeners(const Listeners&) = delete;
    Listeners& operator=(const Listeners&) = delete;

    template <class T, class Class> void Add(T* owner, void (Class::*method)(Args...))
    {
        _listeners.Add(std::make_unique<Listener>(owner, Method<Class>{owner, method}));
    }
    // A callback without an owner ends when Container::Current() is closed.
    void Add(std::function<void(Args...)> call)
    {
        _listeners.Add(std::make_unique<Listener>(Container::Current(), std::move(call)));
    }

    // Does nothing if the method was not added.
    template <class T, class Class> void Remove(T* owner, void (Class::*method)(Args...))
    {
        const Method<Class> wanted{owner, method};
        _listeners.ForEach([&](Listener& listener) {
            if (const auto* call = listener.Call.template target<Method<Class>>(); call && *call == wanted)
                listener.End();
        });
    }
    void Clear()
    {
        _listeners.ForEach([](Listener& listener) { listener.End(); });
    }

    void Tell(Args... args) const
    {
        _listeners.ForEach([&](const Listener& listener) { listener.Run(listener.Call, args...); });
    }

private:
    template <class Class> struct Method {
        Class* Object;
        void (Class::*Handler)(Args...);

        void operator()(Args... args) const { (Object->*Handler)(args...); }
        bool operator==(const Method&) const = default;
    };

    struct Listener final : Tied {
        template <class T>
        Listener(T* owner, std::function<void(Args...)> call) : Tied(owner), Call(std::move(call))
        {
        }

        std::function<void(Args...)> Call;
    };

    TiedList<Listener> _listeners;
};

} // namespace engine
