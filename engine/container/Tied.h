#pragma once

#include "engine/container/Container.h"
#include "engine/container/Owner.h"

#include <memory>
#include <type_traits>
#include <vector>

namespace engine {

// Base of stored callbacks: subscriptions, listeners, timers. A callback ends with its owner, at the latest
// when the owner's container is closed.
class Tied : public Bound, public OwnerLink {
public:
    // If no container made the owner, the callback ends with the container `otherwise`.
    template <class T>
    explicit Tied(T* owner, Container* otherwise = nullptr) : Tied(ContainerOf(owner, otherwise))
    {
        if constexpr (std::is_base_of_v<Owner, T>)
            owner->Own(*this);
        else if constexpr (std::is_polymorphic_v<T>)
            if (auto* const mortal = dynamic_cast<Owner*>(owner))
                mortal->Own(*this);
    }
    // A callback without an owner ends with the container.
    explicit Tied(Container* container);
    virtual ~Tied() = default;

    void End() override;
    bool HasEnded() const { return _hasEnded; }
    bool IsWithin(const Container& container) const
    {
        return !_hasEnded && _container != nullptr && _container->IsWithin(container);
    }

    // Makes the call with the owner's container as Container::Current(). Exceptions are logged and not passed
    // on.
    template <class Call, class... Args> void Run(const Call& call, Args&&... args) const
    {
        const Container::Running running(_container);
        try {
            call(std::forward<Args>(args)...);
        } catch (const std::exception& error) {
            LogError(error);
        }
    }

private:
    static Container* ContainerOf(const void* owner, Container* otherwise);
    static void LogError(const std::exception& error);

    Container* _container;
    bool _hasEnded = false;
};

// Stored callbacks in the order of Add(). While ForEach() runs, callbacks may end each other, add new ones,
// which aren't visited yet, and even destroy the list.
template <class Call> class TiedList {
public:
    Call& Add(std::unique_ptr<Call> call)
    {
        if (_content == nullptr)
            _content = std::make_shared<Content>();
        // Ended callbacks are removed at the latest when the list has to grow.
        if (_content->Calls.size() == _content->Calls.capacity())
            _content->Tidy();
        return *_content->Calls.emplace_back(std::move(call));
    }

    enum class Order { FirstFirst, LastFirst };
    template <class Visit> void ForEach(const Visit& visit, Order order = Order::FirstFirst) const
    {
        if (_content == nullptr)
            return;
        const Going going(_content);
        const std::size_t count = going.content->Calls.size();
        for (std::size_t i = 0; i < count; ++i) {
            Call& call = *going.content->Calls[order == Order::FirstFirst ? i : count - 1 - i];
            if (!call.HasEnded())
                visit(call);
        }
    }

    // The first callback that matches and hasn't ended, or null.
    template <class Match> Call* Find(const Match& isMeant) const
    {
        if (_content != nullptr)
            for (const std::unique_ptr<Call>& call : _content->Calls)
                if (!call->HasEnded() && isMeant(*call))
                    return call.get();
        return nullptr;
    }

private:
    struct Content {
        void Tidy()
        {
            if (Visits == 0)
                std::erase_if(Calls, [](const std::unique_ptr<Call>& call) { return call->HasEnded(); });
        }

        std::vector<std::unique_ptr<Call>> Calls;
        int Visits = 0;
    };

    // Keeps the list's content alive while ForEach() runs.
    struct Going {
        explicit Going(std::shared_ptr<Content> gone) : content(std::move(gone)) { ++content->Visits; }
        ~Going()
        {
            --content->Visits;
            content->Tidy();
        }
        Going(const Going&) = delete;
        Going& operator=(const Going&) = delete;

        std::shared_ptr<Content> content;
    };

    std::shared_ptr<Content> _content;
};

} // namespace engine
