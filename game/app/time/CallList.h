#pragma once

#include "engine/container/Tied.h"

namespace game {

using namespace engine;

// Base of a call that is made later. The call is cancelled when its owner goes.
struct KeptCall : Tied {
    using Tied::Tied;

    int Id = 0;
};

// Calls with their ids, which count from 0 and are never reused. A call that is being made may add and cancel
// others.
template <class Call> class CallList {
public:
    Call& Add(std::unique_ptr<Call> call)
    {
        call->Id = _nextId++;
        return _calls.Add(std::move(call));
    }

    // Null if there is no such call, or if it has ended.
    Call* Find(int id) const
    {
        return _calls.Find([id](const Call& call) { return call.Id == id; });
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
        _calls.ForEach([&](Call& call) {
            if (call.IsWithin(container))
                call.End();
        });
    }

    // From the newest call to the oldest.
    template <class Visit> void ForEach(const Visit& visit)
    {
        _calls.ForEach(visit, TiedList<Call>::Order::LastFirst);
    }

private:
    TiedList<Call> _calls;
    int _nextId = 0;
};

} // namespace game
