#pragma once

#include <cstdint>
#include <type_traits>

namespace engine {

// An object to which handles may refer.
class Referable {
public:
    Referable() = default;
    Referable(const Referable&) = delete;
    Referable& operator=(const Referable&) = delete;

protected:
    ~Referable();

    // Empties all present handles to this object.
    void Forget();

private:
    template <class T> friend class Handle;

    struct Ticket {
        std::uint32_t Slot = 0;
        std::uint32_t Generation = 0;
    };
    Ticket GetTicket() const;
    static const Referable* Find(Ticket ticket);

    mutable std::uint32_t _slot = 0;
};

// A reference that may outlive its object and is empty afterwards:
//     Handle<Item> _target;
//     if (_target) _target->OnNearbyMatch();
template <class T> class Handle {
public:
    Handle() = default;
    Handle(T* object) : _object(object)
    {
        if (object != nullptr)
            _ticket = static_cast<const Referable*>(object)->GetTicket();
    }
    Handle(T& object) : Handle(&object) {}

    T* Get() const { return _object != nullptr && Referable::Find(_ticket) != nullptr ? _object : nullptr; }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get() != nullptr; }
    bool operator==(const Handle& other) const { return Get() == other.Get(); }

private:
    T* _object = nullptr;
    Referable::Ticket _ticket;
};

} // namespace engine
