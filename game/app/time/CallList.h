#pragma once

#include "engine/Arena.h"
#include "engine/Container.h"
#include "engine/Handle.h"

#include <algorithm>
#include <memory>
#include <vector>

namespace game {

using namespace engine;

// A call that is kept for later. It is never made once its owner or the owner's container is gone.
class KeptCall : public Bound {
public:
    template <class T> explicit KeptCall(T* owner) : _container(Arena::OwnerOf(owner))
    {
        if (_container != nullptr)
            _container->Own(*this);
        if constexpr (std::is_base_of_v<Referable, T>) {
            _object = static_cast<Referable*>(owner);
            _hasObject = true;
        }
    }
    virtual ~KeptCall() = default;

    int Id = 0;

    void End() override { _hasEnded = true; }
    bool HasEnded() const { return _hasEnded || (_hasObject && !_object); }
    bool IsWithin(const Container& container) const
    {
        return !_hasEnded && _container != nullptr && _container->IsWithin(container);
    }

    // As if the owner itself had called it.
    template <class Action, class... Args> void Run(const Action& action, Args&&... args) const
    {
        const Container::Running running(_container);
        action(std::forward<Args>(args)...);
    }

private:
    Container* _container;
    Handle<Referable> _object;
    bool _hasObject = false;
    bool _hasEnded = false;
};

// Calls with their numbers, which count from 0 and never come twice. Calls that are made may add and cancel
// others.
template <class Call> class CallList {
public:
    Call& Add(std::unique_ptr<Call> call)
    {
        call->Id = _nextId++;
        return *_calls.emplace_back(std::move(call));
    }

    // Null where there is none, or none any more.
    Call* Find(int id) const
    {
        const auto found = std::ranges::find(_calls, id, &Call::Id);
        return found != _calls.end() && !(*found)->HasEnded() ? found->get() : nullptr;
    }
    bool Cancel(int id)
    {
        Call* call = Find(id);
        if (call != nullptr)
            call->End();
        return call != nullptr;
    }
    void CancelAll(const Container& container)
    {
        for (const std::unique_ptr<Call>& call : _calls)
            if (call->IsWithin(container))
                call->End();
    }

    // The latest first. Those that come meanwhile are left for the next time.
    template <class Visit> void ForEach(const Visit& visit)
    {
        std::erase_if(_calls, [](const std::unique_ptr<Call>& call) { return call->HasEnded(); });
        for (std::size_t i = _calls.size(); i-- > 0;)
            if (Call& call = *_calls[i]; !call.HasEnded())
                visit(call);
    }

private:
    std::vector<std::unique_ptr<Call>> _calls;
    int _nextId = 0;
};

} // namespace game
