#pragma once

#include "app/time/CallList.h"
#include "engine/Hooks.h"
#include "engine/data/Date.h"

#include <functional>
#include <optional>

namespace game {

class DateProvider;

// Calls that are made later, once or again and again. They end with their owner, mostly `this`. A time means
// the trusted clock; how long a delay or a period takes doesn't change when that clock is put right. The
// answers are the calls' ids, from 0.
class DeferCallService : public Tickable {
public:
    using Action = std::function<void()>;

    template <class Owner> int DeferCall(Owner* owner, Date time, Action action)
    {
        return Add(std::make_unique<Call>(owner, std::move(action)), time);
    }
    template <class Owner> int DeferCall(Owner* owner, Ticks delay, Action action);

    // The first time after one period. What was missed isn't made up for.
    template <class Owner> int RepeatedDeferCall(Owner* owner, Ticks period, Action action);
    // Each time after another period, of whole seconds from min up to, but without, max.
    template <class Owner> int RepeatedDeferCall(Owner* owner, int minSeconds, int maxSeconds, Action action);

    // Its period begins anew. False where there is no such call.
    bool ResetDeferredRepeatedCall(int id);
    // False where there is none.
    bool CancelCall(int id) { return _calls.Cancel(id); }
    // All that belong to the container or to those below it.
    void CancelAll(const Container& container) { _calls.CancelAll(container); }

    void Tick() override;

private:
    struct Call final : KeptCall {
        template <class Owner>
        Call(Owner* owner, DeferCallService::Action action) : KeptCall(owner), Action(std::move(action))
        {
        }

        DeferCallService::Action Action;
        // Without one it is due by the clock that nobody can set.
        std::optional<Date> Time;
        std::chrono::milliseconds DueSinceBoot{0};
        bool IsRepeated = false;
        Ticks Period{0};
        // In seconds, of a period that is drawn each time.
        int Min = 0, Max = 0;
    };

    int Add(std::unique_ptr<Call> call, Date time);
    // With the wait before it still to begin.
    int Add(std::unique_ptr<Call> call);
    void Arm(Call& call) const;
    bool IsDue(const Call& call) const;

    Clock& _clock = inject;
    DateProvider& _dateProvider = inject;

    CallList<Call> _calls;
};

template <class Owner> int DeferCallService::DeferCall(Owner* owner, Ticks delay, Action action)
{
    auto call = std::make_unique<Call>(owner, std::move(action));
    call->Period = delay;
    return Add(std::move(call));
}

template <class Owner> int DeferCallService::RepeatedDeferCall(Owner* owner, Ticks period, Action action)
{
    auto call = std::make_unique<Call>(owner, std::move(action));
    call->IsRepeated = true;
    call->Period = period;
    return Add(std::move(call));
}

template <class Owner>
int DeferCallService::RepeatedDeferCall(Owner* owner, int minSeconds, int maxSeconds, Action action)
{
    auto call = std::make_unique<Call>(owner, std::move(action));
    call->IsRepeated = true;
    call->Min = minSeconds;
    call->Max = maxSeconds;
    return Add(std::move(call));
}

} // namespace game
