#pragma once

#include "engine/Container.h"
#include "engine/Owner.h"

#include <memory>
#include <type_traits>
#include <vector>

namespace engine {

// Something that is kept to be called later: a subscription, a listener, a timer. It ends with the object for
// which it was made, at the latest when the container of that object is closed, and is never called again.
class Tied : public Bound, public OwnerLink {
public:
    // For an object that no container made, like a test's own, it ends with the other container.
    template <class T>
    explicit Tied(T* owner, Container* otherwise = nullptr) : Tied(ContainerOf(owner, otherwise))
    {
        if constexpr (std::is_base_of_v<Owner, T>)
            owner->Own(*this);
        else if constexpr (std::is_polymorphic_v<T>)
            if (auto* const mortal = dynamic_cast<Owner*>(owner))
                mortal->Own(*this);
    }
    // For a call without an object.
    explicit Tied(Container* container);
    virtual ~Tied() = default;

    void End() override;
    bool HasEnded() const { return _hasEnded; }
    bool IsWithin(const Container& container) const
    {
        return !_hasEnded && _container != nullptr && _container->IsWithin(container);
    }

    // As if the owner itself had called it. An error is logged and spoils nothing else.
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

// Tied calls of one kind, in the order in which they came. Calls that are made may add others, which are left
// for the next time, end each other, and destroy the list.
template <class Call> class TiedList {
public:
    Call& Add(std::unique_ptr<Call> call)
    {
        if (_content == nullptr)
            _content = std::make_shared<Content>();
        // Those that have ended go at the latest when the list would have to grow.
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

    // Null where no call, or none any more, is the one that is meant.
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

    // Keeps the calls while they are gone through.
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
