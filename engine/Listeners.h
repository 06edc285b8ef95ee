#pragma once

#include "engine/Arena.h"
#include "engine/Container.h"
#include "engine/Handle.h"

#include <functional>
#include <memory>
#include <vector>

namespace engine {

// Who wants to hear of one thing: a button's click, a slider's value. They are told in the order in which
// they came. They may add and remove others and themselves meanwhile. One is forgotten when its object goes
// or its container is closed.
//     _button.Clicked.Add(this, &Popup::Close);
//     _button.Clicked.Add([this, bet] { Choose(bet); });
template <class... Args> class Listeners {
public:
    Listeners() = default;
    Listeners(const Listeners&) = delete;
    Listeners& operator=(const Listeners&) = delete;

    template <class Owner, class Class> void Add(Owner* owner, void (Class::*method)(Args...))
    {
        auto& added = Add(Method<Class>{owner, method}, Arena::OwnerOf(owner));
        if constexpr (std::is_base_of_v<Referable, Owner>) {
            added.Object = static_cast<Referable*>(owner);
            added.HasObject = true;
        }
    }
    // Ends with the container whose code is running now.
    void Add(std::function<void(Args...)> call) { Add(std::move(call), Container::Current()); }

    // Nothing happens where there is none.
    template <class Owner, class Class> void Remove(Owner* owner, void (Class::*method)(Args...))
    {
        const Method<Class> wanted{owner, method};
        for (const auto& listener : _listeners)
            if (const auto* call = listener->Call.template target<Method<Class>>(); call && *call == wanted)
                listener->HasEnded = true;
        Tidy();
    }
    void Clear()
    {
        for (const auto& listener : _listeners)
            listener->HasEnded = true;
        Tidy();
    }

    void Tell(Args... args)
    {
        ++_telling;
        // Those who come meanwhile hear it the next time.
        const std::size_t count = _listeners.size();
        for (std::size_t i = 0; i < count; ++i)
            if (Listener& listener = *_listeners[i]; !listener.IsOver()) {
                const Container::Running running(listener.container);
                listener.Call(args...);
            }
        --_telling;
        Tidy();
    }

private:
    template <class Class> struct Method {
        Class* Object;
        void (Class::*Handler)(Args...);

        void operator()(Args... args) const { (Object->*Handler)(args...); }
        bool operator==(const Method&) const = default;
    };

    struct Listener final : Bound {
        std::function<void(Args...)> Call;
        engine::Container* container = nullptr;
        Handle<Referable> Object;
        bool HasObject = false;
        bool HasEnded = false;

        bool IsOver() const { return HasEnded || (HasObject && !Object); }
        void End() override { HasEnded = true; }
    };

    Listener& Add(std::function<void(Args...)> call, Container* container)
    {
        Listener& added = *_listeners.emplace_back(std::make_unique<Listener>());
        added.Call = std::move(call);
        added.container = container;
        if (container != nullptr)
            container->Own(added);
        return added;
    }

    void Tidy()
    {
        if (_telling == 0)
            std::erase_if(_listeners, [](const auto& listener) { return listener->IsOver(); });
    }

    std::vector<std::unique_ptr<Listener>> _listeners;
    int _telling = 0;
};

} // namespace engine
