#pragma once

#include "engine/container/Tied.h"

#include <array>
#include <cstring>
#include <unordered_map>

namespace engine {

enum class Subscribers { Optional, Expected };

// Passes signals, which are plain structs, to their subscribers, immediately and in the order of
// subscription. A signal reaches the subscribers in the nearest container that declares it, from the sender's
// own upwards, and in the children of that container. Handlers may subscribe, unsubscribe, fire and destroy
// each other meanwhile. A subscription ends with its owner; for an owner that no container made, with the
// container through whose bus it was made.
class SignalBus {
public:
    explicit SignalBus(Container& container) : _container(container) {}
    SignalBus(const SignalBus&) = delete;
    SignalBus& operator=(const SignalBus&) = delete;

    // With Expected, firing without subscribers is logged.
    template <class... Signals> void Declare(Subscribers subscribers = Subscribers::Optional)
    {
        (Declare(TagOf<Signals>(), NameOf<Signals>(), subscribers), ...);
    }

    template <class Owner, class Class, class Signal>
    void Subscribe(Owner* owner, void (Class::*handler)(const Signal&))
    {
        Add<Signal>(owner, static_cast<Class*>(owner), handler,
                    [](void* object, const Method& method, const void* signal) {
                        (static_cast<Class*>(object)->*method.As<void (Class::*)(const Signal&)>())(
                            *static_cast<const Signal*>(signal));
                    });
    }
    // For handlers without a parameter: `_bus.Subscribe<MoveSpentSignal>(this, &Panel::Refresh)`.
    template <class Signal, class Owner, class Class> void Subscribe(Owner* owner, void (Class::*handler)())
    {
        Add<Signal>(owner, static_cast<Class*>(owner), handler,
                    [](void* object, const Method& method, const void*) {
                        (static_cast<Class*>(object)->*method.As<void (Class::*)()>())();
                    });
    }

    // Does nothing if there is no such subscription.
    template <class Owner, class Class, class Signal>
    void Unsubscribe(Owner* owner, void (Class::*handler)(const Signal&))
    {
        Remove(TagOf<Signal>(), Identity(owner), Method(handler));
    }
    template <class Signal, class Owner, class Class> void Unsubscribe(Owner* owner, void (Class::*handler)())
    {
        Remove(TagOf<Signal>(), Identity(owner), Method(handler));
    }
    // Ends all subscriptions that the owner made through this bus.
    template <class Owner> void Unsubscribe(Owner* owner) { RemoveAll(Identity(owner)); }

    template <class Signal> void Fire(const Signal& signal)
    {
        Fire(TagOf<Signal>(), NameOf<Signal>(), &signal);
    }
    // Like Fire(), but returns false instead of logging an error if no container declares the signal.
    template <class Signal> bool TryFire(const Signal& signal)
    {
        return IsDeclared(TagOf<Signal>()) && (Fire(signal), true);
    }

    // For signals whose type is only known at run time.
    void Fire(TypeTag tag, std::string_view name, const void* signal);
    bool IsDeclared(TypeTag tag) { return FindChannel(tag) != nullptr; }

private:
    // A pointer to a member function, whatever its class.
    class Method {
    public:
        template <class Pointer> explicit Method(Pointer pointer)
        {
            static_assert(sizeof pointer <= sizeof _bytes);
            std::memcpy(_bytes.data(), &pointer, sizeof pointer);
        }
        template <class Pointer> Pointer As() const
        {
            Pointer pointer;
            std::memcpy(&pointer, _bytes.data(), sizeof pointer);
            return pointer;
        }
        bool operator==(const Method&) const = default;

    private:
        std::array<std::byte, 16> _bytes{};
    };

    using Call = void (*)(void* object, const Method& method, const void* signal);

    struct Subscription final : Tied {
        template <class T>
        Subscription(T* owner, Container& otherwise, void* object, const Method& handler, Call invoke)
            : Tied(owner, &otherwise), Subscriber(Identity(owner)), Object(object), Handler(handler),
              Invoke(invoke)
        {
        }

        const void* Subscriber;
        void* Object;
        Method Handler;
        Call Invoke;
    };

    struct Channel {
        std::string_view Name;
        engine::Subscribers Expectation;
        TiedList<Subscription> Subscriptions;
    };

    // Classes with several bases have several addresses; the whole object's is the same for all of them.
    template <class Owner> static const void* Identity(Owner* owner)
    {
        if constexpr (std::is_polymorphic_v<Owner>)
            return dynamic_cast<const void*>(owner);
        else
            return owner;
    }

    template <class Signal, class Owner, class Class, class Handler>
    void Add(Owner* owner, Class* object, Handler handler, Call invoke)
    {
        ChannelOf(TagOf<Signal>(), NameOf<Signal>())
            .Subscriptions.Add(
                std::make_unique<Subscription>(owner, _container, object, Method(handler), invoke));
    }

    void Declare(TypeTag tag, std::string_view name, Subscribers subscribers);
    void Remove(TypeTag tag, const void* owner, const Method& handler);
    void RemoveAll(const void* owner);
    // Null where no container declares the signal.
    Channel* FindChannel(TypeTag tag);
    Channel& ChannelOf(TypeTag tag, std::string_view name);

    Container& _container;
    std::unordered_map<TypeTag, std::unique_ptr<Channel>> _declared;
    // The channels that this bus has found, its own and those of parent containers.
    std::unordered_map<TypeTag, Channel*> _known;
};

} // namespace engine
